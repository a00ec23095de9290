import type { PageActions } from '@/services/actions/page-actions'
import { $toast } from '@/services/dialogs/dialogs'
import { $monitor } from '@/services/monitor'
import type { DicEntry } from '@/types/app/reference'

/** Reads bank and number from a photo of the card. Nothing comes back where the fields are to stay as they are. */
export async function scanBankCard(
  { $chooseImages, $send, $uploadFiles }: PageActions,
  loadBanks: () => Promise<DicEntry[]>,
): Promise<{ bankName: string; cardNo: string } | undefined> {
  void $monitor({ content: '识别银行卡' })
  const chosen = await $chooseImages({ count: 1 })
  const [photo] = chosen ? await $uploadFiles(chosen.path).catch(() => []) : []
  if (!photo) return
  const reply = await $send('user/getBankInfoByImage', { imgurl: photo.url })
  const found = reply?.data
  if (!found?.banktype?.id) {
    void $toast(found ? '暂不支持该银行' : '识别失败，请重试')
    return { bankName: '', cardNo: '' }
  }
  const bank = (await loadBanks()).find(({ value }) => value === found.banktype!.value)
  if (!bank) return void $toast('没有找到该银行，请手动选择')
  return { bankName: bank.value, cardNo: found.cardno ?? '' }
}
