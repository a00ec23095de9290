import { getStorage, removeStorage } from '@/runtime/storage'
import { useUserStore, type VideoMarks } from '@/store/user'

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
