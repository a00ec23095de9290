import { $buildParam } from './url'

/** Sizes in which the media store serves a picture. */
export type ImageStyle = 'box' | 'normal' | 'small' | 'bbox' | 'wide'

const isWeb = (address: string) => /^https?:\/\//.test(address)

/** Whether an address is a local one, still to be uploaded. */
export const $isTempPath = (path: string | null | undefined): boolean =>
  !!path && (path.startsWith('http://tmp/') || !isWeb(path))

/** The address of a stored picture in one of its sizes; a local picture stays as it is. */
export function $typeImage(address: string, style: ImageStyle): string {
  if (!address || $isTempPath(address) || address.includes('vframe/jpg/offset/')) return address
  return `${address.replace(/!\S*/, '')}!${style}`
}

/** The same for pictures that the application server serves under a relative address. */
export function typeServedImage(address: string, style: ImageStyle): string {
  if (!address || isWeb(address)) return $typeImage(address, style)
  return address.includes('vframe/jpg/offset/') ? address : $buildParam(address, 'type', style)
}

export const $smallImage = (address: string) => $typeImage(address, 'small')
export const $normalImage = (address: string) => $typeImage(address, 'normal')

/** The cover of a media list ("a.jpg;b.mp4#video"), in a size where one is given. */
export function $firstImage(media: string | string[] | null | undefined, style?: ImageStyle): string | undefined {
  const [first] = (typeof media === 'string' ? media.split(';') : media) ?? []
  return first && style ? $typeImage(first, style) : first
}

/** The picture that stands for a video. */
export const $videoImage = (address: string): string => (address ? `${address.split('#')[0]}?vframe/jpg/offset/1` : '')
