import { networkTimeout } from './request'

export interface Frame {
  /** a data address */
  picture: string
  /** tells one frame from another */
  tag: string | null
  /** ms after which the next one is to be fetched; 0 when the camera does not say */
  next: number
}

/** One frame of a camera; null when none came. */
export async function fetchFrame(url: string): Promise<Frame | null> {
  try {
    const response = await fetch(url, { credentials: 'omit', signal: networkTimeout() })
    if (response.status !== 200) return null
    let bytes = ''
    for (const byte of new Uint8Array(await response.arrayBuffer())) bytes += String.fromCharCode(byte)
    return {
      picture: `data:image/png;base64,${btoa(bytes)}`,
      tag: response.headers.get('Image-Tag'),
      next: parseInt(response.headers.get('Frame-Next') ?? '', 10) || 0,
    }
  } catch {
    return null
  }
}
