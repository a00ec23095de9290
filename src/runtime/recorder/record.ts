import { h } from 'vue'
import { openPopup } from '../popup'
import { defaultOptions, type RecorderOptions, type Take } from './options'
import VideoRecorder from './video-recorder.vue'

/** Opens the recorder until the user keeps a video. Nothing when they close it before. */
export async function record(given: Partial<RecorderOptions>, camera: 'back' | 'front'): Promise<Take | undefined> {
  const options = { ...defaultOptions, ...given }
  let kept: Take | undefined
  await openPopup((popup) => h(VideoRecorder, { ...popup, options, camera, onRecorded: (take: Take) => (kept = take) }))
  return kept
}
