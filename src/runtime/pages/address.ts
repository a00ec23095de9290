import { encodePart } from '../address-part'

export const ENTRY_PAGE = '/pages/home/home'

/** The parts of a page address: "/pages/mall/detail?pid=5" → route "pages/mall/detail", options { pid: "5" }. */
export interface PageAddress {
  route: string
  options: Record<string, string>
}

/**
 * Splits at the first "?", at "&", and each item at its first "=". Every value is decoded once, here; one with a
 * broken "%" stays as it stands, and "+" stays "+".
 */
export function parseAddress(address: string): PageAddress {
  const cut = address.indexOf('?')
  const path = cut < 0 ? address : address.slice(0, cut)
  const options: Record<string, string> = {}
  for (const item of cut < 0 ? [] : address.slice(cut + 1).split('&')) {
    if (!item) continue
    const equals = item.indexOf('=')
    if (equals < 0) options[item] = ''
    else options[item.slice(0, equals)] = decodeOnce(item.slice(equals + 1))
  }
  return { route: path.replace(/^\/+/, ''), options }
}

/** Builds a page link, each value encoded; absent values are left out. */
export function pageLink(path: string, options: Record<string, unknown> = {}): string {
  const items = Object.entries(options)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${key}=${encodePart(value)}`)
  if (!items.length) return path
  return `${path}${path.includes('?') ? '&' : '?'}${items.join('&')}`
}

function decodeOnce(value: string): string {
  try {
    return decodeURIComponent(value)
  } catch {
    return value
  }
}
