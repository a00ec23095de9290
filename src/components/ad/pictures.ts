import { computed, reactive, ref, watch } from 'vue'
import { getStorage, setStorage } from '@/runtime/storage'

const STORED_AS = 'adpictures'
const MOST = 200

/** Width to height of the pictures seen so far, the newest last: their places have their size at once. */
const seen = reactive(new Map<string, number>(Object.entries(getStorage<Record<string, number>>(STORED_AS) || {})))

function note(address: string, proportion: number): void {
  if (seen.get(address) === proportion) return
  seen.set(address, proportion)
  setStorage(STORED_AS, Object.fromEntries([...seen].slice(-MOST)))
}

/** The proportions of a picture: as seen before, or likely ones until it is there. */
export function useProportion(address: () => string, likely: () => number | undefined) {
  const loaded = ref(false)
  watch(address, () => (loaded.value = false))

  function onLoad({ target }: Event): void {
    const { naturalWidth, naturalHeight } = target as HTMLImageElement
    if (naturalWidth && naturalHeight) note(address(), naturalWidth / naturalHeight)
    loaded.value = true
  }

  const isKnown = computed(() => seen.has(address()))
  return { proportion: computed(() => seen.get(address()) ?? likely()), isKnown, loaded, onLoad }
}
