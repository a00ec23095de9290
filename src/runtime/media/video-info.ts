export interface VideoInfo {
  /** seconds */
  duration: number
  width: number
  height: number
}

const LONGEST_WAIT = 5000

/** Length and size of a video; zeros where the browser cannot play it. */
export function videoInfo(path: string): Promise<VideoInfo> {
  return new Promise((resolve) => {
    const video = document.createElement('video')
    const settle = () => {
      clearTimeout(timer)
      resolve({ duration: Number.isFinite(video.duration) ? video.duration : 0, width: video.videoWidth, height: video.videoHeight })
      video.removeAttribute('src')
    }
    const timer = setTimeout(settle, LONGEST_WAIT)
    video.onloadedmetadata = settle
    video.onerror = settle
    video.preload = 'metadata'
    video.src = path
  })
}
