/*
 * Gives one `scanCode` for two ways of reading a shelf code. The way is restored from storage,
 * where a value other than 'nfc' means the camera, and `changeScanType` flips and stores it.
 */
import { computed, ref } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import { $lazy } from '@/services/api/lazy'
import { $getStorage, $setStorage } from '@/services/device/storage'
import { $toast } from '@/services/dialogs/dialogs'

const WAYS = {
  qrcode: { name: '扫码', icon: 'i-ph-scan', guide: '准备扫码入位，请扫货位上的条码完成入位！' },
  nfc: { name: 'NFC', icon: 'i-ph-contactless-payment', guide: '准备扫码入位，请使用手机背面触碰货位NFC完成入位！' },
}

/** Reads the code of a shelf with the camera, or from its NFC tag through the page's `qx-nfcscan`. The device keeps which. */
export function useCodeReader() {
  const { $scanCode, heldByPage } = usePageActions()
  const scanType = ref<keyof typeof WAYS>($getStorage('scanType') === 'nfc' ? 'nfc' : 'qrcode')
  const way = computed(() => WAYS[scanType.value])

  function changeScanType(): void {
    scanType.value = scanType.value === 'nfc' ? 'qrcode' : 'nfc'
    $setStorage('scanType', scanType.value)
    // `way` is computed from `scanType`, so it already names the new way here.
    void $toast(`已切换扫码方式为${way.value.name}!`)
  }

  async function scanCode(): Promise<string | undefined> {
    // A scan that is rejected, as by cancelling, gives undefined instead of throwing.
    if (scanType.value === 'qrcode') return (await $scanCode().catch(() => null))?.result
    const tag = await heldByPage<{ startScan(): Promise<string | null | undefined> }>('nfcscan')?.startScan()
    // The `nfcmarks` table translates the tag; a tag it lacks is used as the code itself.
    return tag ? (await $lazy('nfcmarks'))?.[tag] || tag : undefined
  }

  return { way, changeScanType, scanCode }
}
