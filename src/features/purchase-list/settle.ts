import { nextTick } from 'vue'
import type { PageActions } from '@/services/actions/page-actions'
import { $toast } from '@/services/dialogs/dialogs'
import { $monitor } from '@/services/monitor'
import { CHECKING } from './add-and-check'
import { openConfirmation } from './open-confirmation'
import type { PurchaseList } from './purchase-list'
import { isSame } from './tabs'

/** Ids of the ticked lines, and of the goods paid for earlier that suppliers hold. */
export const chosenIds = ({ selection }: PurchaseList) => ({
  cids: selection.groups.flatMap(({ lines }) => lines),
  prorders: selection.groups.flatMap(({ prorders }) => prorders),
})

/**
 * Shows the overlay until every changed quantity has been answered. False where one did not come to stand as it was
 * shown: the buyer looks at the new amount before going on.
 */
export async function quantitiesStand({ $busy }: PageActions, list: PurchaseList): Promise<boolean> {
  const stand = await $busy(() => list.quantities.flush(), CHECKING)
  if (stand && !list.isDoubtful) return true
  void $toast('数量有变化，请核对后再提交', 2000)
  if (list.isDoubtful && !list.loading) void list.load({ keepsNone: true, quiet: true })
  return false
}

/** Lets the server check what is ticked, and goes on to the confirmation of the order. */
export async function settle(actions: PageActions, list: PurchaseList): Promise<void> {
  if (!list.selection.groups.length && !list.selection.platform.length) return void $toast('请选择商品')
  // what is ticked at the tap: a quantity that is confirmed meanwhile ticks its line
  const { cids, prorders } = chosenIds(list)
  if (!(await quantitiesStand(actions, list))) return
  const pids = [...prorders, ...list.selection.platform]
  // a record's numeric keys, the suppliers, come in ascending order
  const scpids = Object.values(list.coupons.chosen).map(({ id }) => id)
  void $monitor({ event: 'ShopCartSettlement', content: '购物车结算', name: 'cartsettlement', pids, cids, scpids })
  const chosen = { cartids: cids.join(','), prids: pids.join(','), whid: list.whid, needaddress: false }
  const reply = await actions.$busy(() => list.station.check(actions, chosen), CHECKING)
  if (reply?.cid) void showRefused(actions, list, reply.cid)
  if (reply?.data) openConfirmation(actions, reply.data, { whid: list.whid, cids, scpids })
}

/** The line that the check has refused comes into view, sold out and no longer ticked. */
async function showRefused({ pageScrollTo }: PageActions, list: PurchaseList, cid: number | string): Promise<void> {
  const group = list.goods.groups.find(({ items }) => items.some(({ id }) => isSame(id, cid)))
  const line = group?.items.find(({ id }) => isSame(id, cid))
  if (!group || !line) return
  line.product.stock = 0
  if (list.selection.groups.some(({ lines }) => lines.includes(line.id))) list.toggleEntry(group, line.id)
  await nextTick()
  pageScrollTo({ selector: `#ci-items-${line.id}` })
}
