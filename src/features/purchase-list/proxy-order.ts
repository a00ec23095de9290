/*
 * Lets staff who order for customers turn the ticked goods into a payable link, and set the price
 * of a line. Sharing notes the ticked ids, waits for outstanding quantities, has the server make
 * an order key and, once the user agrees, shares a path that carries this key. A new price goes to
 * the server alone; the list is then loaded again, so the line and the totals come from the
 * server's answer.
 */
import type { PageActions } from '@/services/actions/page-actions'
import { $wrapUrl } from '@/services/config/url'
import { $toast } from '@/services/dialogs/dialogs'
import { formatMoney } from '@/services/format/money'
import { $parseFloat } from '@/services/format/number'
import { $getQRCodeUrl } from '@/services/links/wechat'
import { $monitor } from '@/services/monitor'
import { useUserStore } from '@/store/user'
import type { CartLine } from '@/types/purchase-list/cart'
import { CHECKING } from './add-and-check'
import type { PurchaseList } from './purchase-list'
import { chosenIds, quantitiesStand } from './settle'

/** Whether the signed-in user orders for customers. */
export function mayOrderForOthers(): boolean {
  const { user } = useUserStore()
  return !!user.id && !!user.makeorder
}

/** Makes a link under which a customer finds the ticked goods and pays for them. */
export async function shareProxyOrder(actions: PageActions, list: PurchaseList): Promise<void> {
  void $monitor({ content: '代客下单' })
  if (!list.selection.groups.length) return void $toast('请选择商品')
  // Taken before the wait below, because a quantity that settles meanwhile can tick its line,
  // which would otherwise slip into the order.
  const { cids, prorders } = chosenIds(list)
  if (!(await quantitiesStand(actions, list))) return
  const { zrid } = list.station
  const order = { whid: list.whid, cartids: cids.join(','), prids: prorders.join(','), ...(zrid && { zrid }) }
  const reply = await actions.$send('mall/doMakeOrder', order, { busy: CHECKING })
  if (!reply?.data) return
  if (!(await actions.$query('确定产生代客下单入口吗', '温馨提示'))) return
  const path = `/pages/mall/makeorder?makeorderkey=${reply.data}`
  actions.$share({
    title: '代客下单',
    content: '客服已经替你挑选好商品，支付即可完成下单',
    imageUrl: $getQRCodeUrl($wrapUrl(path)),
    path,
    objid: '',
    model: 'makeorder',
  })
}

export const mayEditPrices = (): boolean => mayOrderForOthers() && !!useUserStore().user.editshopcarprice

export async function editPrice({ $prompt, $send }: PageActions, list: PurchaseList, line: CartLine): Promise<void> {
  if (!mayEditPrices()) return
  async function submit(text: string): Promise<boolean> {
    const price = $parseFloat(text)
    // A price of zero or less, such as "0", ends the prompt's submit as done without a request;
    // false is kept for a reply without data.
    if (price <= 0) return true
    if (!(await $send('mall/setCartprice', { cid: line.id, price }))?.data) return false
    void list.load()
    return true
  }
  await $prompt({ title: `请填写【${line.product.name}】价格`, text: formatMoney(line.price), singleLine: true, submit })
}
