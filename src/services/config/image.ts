import { $buildParam } from './url'

/** Sizes in which the media store serves a picture. */
export type ImageStyle = 'box' | 'normal' | 'small' | 'bbox' | 'wide'

const isWeb = (address: string) => /^https?:\/\//.test(address)

/** Records may lack their picture. */
type Address = string | null | undefined

/** Whether an address is a local one, still to be uploaded. */
export const $isTempPath = (path: unknown): boolean =>
  typeof path === 'string' && !!path && (path.startsWith('http://tmp/') || !isWeb(path))

/** The address of a stored picture in one of its sizes; a local picture stays as it is. */
export function $typeImage<A extends Address>(address: A, style: ImageStyle): A | string {
  if (typeof address !== 'string' || !isWeb(address) || $isTempPath(address) || address.includes('vframe/jpg/offset/')) return address
  return `${address.replace(/!\S*/, '')}!${style}`
}

/** The same for pictures that the application server serves under a relative address. */
export function typeServedImage<A extends Address>(address: A, style: ImageStyle): A | string {
  const isServed = typeof address === 'string' && !!address && !/^[a-z]+:/.test(address) && !address.includes('vframe/jpg/offset/')
  return isServed ? $buildParam(address, 'type', style) : $typeImage(address, style)
}

export const $smallImage = <A extends Address>(address: A) => $typeImage(address, 'small')
export const $normalImage = <A extends Address>(address: A) => $typeImage(address, 'normal')

/** The cover of a media list ("a.jpg;b.mp4#video"), in a size where one is given. */
export function $firstImage(media: string | string[] | null | undefined, style?: ImageStyle): string | undefined {
  const [first] = typeof media === 'string' ? media.split(';') : Array.isArray(media) ? media : []
  return first && style ? $typeImage(first, style) : first
}

/** The picture that stands for a video. */
export const $videoImage = (address: Address): string => (address ? `${address.split('#')[0]}?vframe/jpg/offset/1` : '')
