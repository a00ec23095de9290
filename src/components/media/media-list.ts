/** Addresses of pictures and videos, kept by their owner as a list or as one text. */
export type MediaValue = string | string[]

const isAddress = (entry: unknown): entry is string => typeof entry === 'string' && entry !== ''

export function readMedia(value: unknown, separator: string): string[] {
  const entries = typeof value === 'string' ? value.split(separator) : value
  return Array.isArray(entries) ? entries.filter(isAddress) : []
}

/** The entries in the form in which their owner keeps them. */
export const asKept = (entries: string[], kept: unknown, separator: string): MediaValue =>
  Array.isArray(kept) ? entries : entries.join(separator)

export interface MediaItem {
  /** where the file lies, without the mark */
  address: string
  /** of a video: "#video", and whatever stands behind it ("#video?time=…"); "" for a picture */
  mark: string
}

export function itemOf(entry: string, videoFlag: string): MediaItem {
  const at = entry.indexOf(videoFlag)
  return at < 0 ? { address: entry, mark: '' } : { address: entry.slice(0, at), mark: entry.slice(at) }
}

export const entryOf = ({ address, mark }: MediaItem): string => address + mark
