import { encodePart } from '@/runtime/address-part'
import { $apiurl } from './config'

/** An address without a scheme lies on the application server. */
export function $wrapUrl(address: string): string {
  if (!address || /^[a-z-]+:\/\//.test(address)) return address
  return `${$apiurl}${address.startsWith('/') ? '' : '/'}${address}`
}

/** Sets query parameters of an address. A single value is written as it stands, those of a record are encoded. */
export function $buildParam(address: string, key: string | Record<string, unknown>, value?: unknown): string {
  if (typeof key === 'object') {
    return Object.entries(key)
      .filter(([, each]) => each !== undefined)
      .reduce((built, [name, each]) => $buildParam(built, name, encodePart(each)), address)
  }
  const item = `${key}=${value}`
  const present = new RegExp(`([?&])${key.replace(/[^\w]/g, '\\$&')}=[^&]*`)
  if (present.test(address)) return address.replace(present, (_, before: string) => before + item)
  return `${address}${address.includes('?') ? '&' : '?'}${item}`
}

/** A record as query text, empty values left out, a list as "key[]" once per element. */
export function $queryParam(record: Record<string, unknown>, leading = false): string {
  const item = (key: string, value: unknown) => `${encodePart(key)}=${encodePart(value)}`
  const items = Object.entries(record)
    .filter(([, value]) => value !== '' && value !== undefined && value !== null)
    .flatMap(([key, value]) => (Array.isArray(value) ? value.map((each) => item(key, each).replace('=', '[]=')) : [item(key, value)]))
  return `${leading && items.length ? '?' : ''}${items.join('&')}`
}
