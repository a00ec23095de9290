import { $callapi } from '@/services/api/api'
import { $wrapUrl } from '@/services/config/url'
import { $done, $query, $toast } from '@/services/dialogs/dialogs'
import { formatMoney } from '@/services/format/money'
import { $parseFloat } from '@/services/format/number'
import { $getQRCodeUrl } from '@/services/links/wechat'
import { $monitor } from '@/services/monitor'
import { $prompt } from '@/services/sheets/prompt'
import { $share } from '@/services/sheets/share'
import { useUserStore } from '@/store/user'
import type { CartLine } from '@/types/purchase-list/cart'
import type { PurchaseList } from './purchase-list'
import { chosenIds, quantitiesStand } from './settle'

/** Whether the signed-in user orders for customers. */
export function mayOrderForOthers(): boolean {
  const { user } = useUserStore()
  return !!user.id && !!user.makeorder
}

/** Makes a link under which a customer finds the ticked goods and pays for them. */
export async function shareProxyOrder(list: PurchaseList): Promise<void> {
  void $monitor({ content: '代客下单' })
  if (!list.selection.groups.length) return void $toast('请选择商品')
  const { cids, prorders } = chosenIds(list)
  if (!(await quantitiesStand(list))) return
  const { zrid } = list.station
  const reply = await $callapi('mall/doMakeOrder', {
    whid: list.whid,
    cartids: cids.join(','),
    prids: prorders.join(','),
    ...(zrid && { zrid }),
  })
  $done()
  if (!reply?.data || reply.code) return
  if (!(await $query('确定产生代客下单入口吗', '温馨提示'))) return
  const path = `/pages/mall/makeorder?makeorderkey=${reply.data}`
  $share({
    title: '代客下单',
    content: '客服已经替你挑选好商品，支付即可完成下单',
    imageUrl: $getQRCodeUrl($wrapUrl(path)),
    path,
    objid: '',
    model: 'makeorder',
  })
}

export const mayEditPrices = (): boolean => mayOrderForOthers() && !!useUserStore().user.editshopcarprice

export async function editPrice(list: PurchaseList, line: CartLine): Promise<void> {
  if (!mayEditPrices()) return
  const answer = await $prompt({ title: `请填写【${line.product.name}】价格`, text: formatMoney(line.price), singleLine: true })
  const price = $parseFloat(answer)
  if (price <= 0) return
  const reply = await $callapi('mall/setCartprice', { cid: line.id, price })
  if (reply?.data && !reply.code) await list.load()
}
