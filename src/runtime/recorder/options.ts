export interface RecorderOptions {
  /** the shorter side of the picture: "720p" */
  setResolutionMode: string
  /** width to height: "9/16" */
  setRatioMode: string
  /** ms */
  setMinDuration: number
  setMaxDuration: number
  /** "SSD", "HD", "SD" or "LD" */
  setVideoQualit: string
  /** pictures from one whole picture to the next */
  setGop: number
  /** lets the user choose the moment that stands for the video */
  selectVideoCover: boolean
}

export const defaultOptions: RecorderOptions = {
  setResolutionMode: '720p',
  setRatioMode: '9/16',
  setMinDuration: 2000,
  setMaxDuration: 60_000,
  setVideoQualit: 'HD',
  setGop: 25,
  selectVideoCover: false,
}

export interface Take {
  file: File
  cover?: File
  /** seconds */
  duration: number
  width: number
  height: number
}

export const canRecord = (): boolean => 'MediaRecorder' in window && !!navigator.mediaDevices
