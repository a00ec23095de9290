import { $callapi } from '@/services/api/api'
import { $doing, $done, $toast } from '@/services/dialogs/dialogs'
import { $chooseImages } from '@/services/media/media'
import { $uploadFiles } from '@/services/media/upload'
import { $monitor } from '@/services/monitor'
import type { DicEntry } from '@/types/app/reference'

/** Reads bank and number from a photo of the card. Nothing comes back where the fields are to stay as they are. */
export async function scanBankCard(banks: DicEntry[]): Promise<{ bankName: string; cardNo: string } | undefined> {
  void $monitor({ content: '识别银行卡' })
  const chosen = await $chooseImages({ count: 1 })
  const [photo] = chosen ? await $uploadFiles(chosen.path).catch(() => []) : []
  if (!photo) return
  $doing()
  const reply = await $callapi('user/getBankInfoByImage', { imgurl: photo.url })
  $done()
  const found = reply?.code === 0 ? reply.data : undefined
  if (!found?.banktype?.id) {
    void $toast(found ? '暂不支持该银行' : '识别失败，请重试')
    return { bankName: '', cardNo: '' }
  }
  const bank = banks.find(({ value }) => value === found.banktype!.value)
  if (!bank) return void $toast('没有找到该银行，请手动选择')
  return { bankName: bank.value, cardNo: found.cardno ?? '' }
}
