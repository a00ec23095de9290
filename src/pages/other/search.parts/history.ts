/*
 * Holds the searched texts in memory and in the device's storage: read once on creation, and
 * written or removed there with each change, under the key that `ownKey` gives at that moment.
 */
import { reactive, ref } from 'vue'
import { ownKey } from '@/services/api/account'
import { $getStorage, $removeStorage, $setStorage } from '@/services/device/storage'
import { asList } from '@/services/format/list'
import { $monitor } from '@/services/monitor'

const KEY = 'searchHistory'

/** What the user has searched on this device, the newest first. */
export function useHistory() {
  const texts = ref(asList<string>($getStorage(ownKey(KEY)) || []).map(String))

  function add(typed = ''): void {
    // ' red   rose ' becomes 'red rose', so spacing alone makes no second entry.
    const text = typed.replace(/\s+/g, ' ').trim()
    if (!text) return
    // A repeated text moves to the front: 'b' added to ['a', 'b'] gives ['b', 'a'].
    texts.value = [text, ...texts.value.filter((each) => each !== text)]
    $setStorage(ownKey(KEY), texts.value)
  }

  function clear(): void {
    void $monitor({ content: '清除历史' })
    texts.value = []
    $removeStorage(ownKey(KEY))
  }

  return reactive({ texts, add, clear })
}
