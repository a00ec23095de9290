import { getStorage, removeStorage, setStorage } from '@/runtime/storage'
import { useUserStore, type VideoMarks } from '@/store/user'
import { videoKey } from './video-marks'

const KEY = 'videoWatched'
const DAY = 86_400_000

/** Brings back which videos were watched; marks of an earlier day are dropped. */
export function clearVideoWatch(): void {
  let marks = getStorage<VideoMarks>(KEY)
  if (marks && marks.time && Date.now() > marks.time + DAY) {
    removeStorage(KEY)
    marks = {}
  }
  useUserStore().SET_VIDEOWATCHED(marks)
}

/** Notes that a video was played on this device today; every page that shows the mark sees it at once. */
export function markVideoWatched(video: unknown): void {
  const key = videoKey(String(video ?? ''))
  if (!key) return
  const marks: VideoMarks = { ...(getStorage<VideoMarks>(KEY) || { time: new Date().setHours(0, 0, 0, 0) }), [key]: true }
  setStorage(KEY, marks)
  useUserStore().SET_VIDEOWATCHED(marks)
}
