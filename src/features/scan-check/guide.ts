import { useTemplateRef } from 'vue'
import type QxMaskGuideUni from '@/components/dialog/qx-mask-guide-uni.vue'
import { $getStorage, $setStorage } from '@/services/device/storage'

/** What starts the guide under the reference "maskGuide", once on a device; `key` is the page's among those that were shown. */
export function useFirstGuide(key: string): () => void {
  const maskGuide = useTemplateRef<InstanceType<typeof QxMaskGuideUni>>('maskGuide')
  return () => {
    const stored = $getStorage<unknown>('guides')
    const guides = stored && typeof stored === 'object' && !Array.isArray(stored) ? stored : {}
    if (!(key in guides)) maskGuide.value?.start({ textStyle: { fontSize: '24rpx' }, showNextButton: true, nextBtnPosition: 'bottom' })
    $setStorage('guides', { [key]: true, ...guides })
  }
}
