/*
 * Deletes one line or all ticked lines from the purchase list. Both ways go through `remove`,
 * which talks to the server and tells other rows of the change; only when it returns true are
 * selection and coupons tidied and the list loaded again. A refused deletion leaves the selection
 * as it was.
 */
import { tellOfLines } from '@/features/product/listed-quantity'
import { shieldTap } from '@/runtime/pages/tap-shield'
import type { PageActions } from '@/services/actions/page-actions'
import { $toast } from '@/services/dialogs/dialogs'
import { $monitor, $monitorobjs } from '@/services/monitor'
import type { CartLine } from '@/types/purchase-list/cart'
import { reported, type PurchaseList } from './purchase-list'
import { nothing } from './selection'

/** Takes lines off the list; tells whether the server has done so. */
async function remove(actions: PageActions, list: PurchaseList, ids: number[]): Promise<boolean> {
  // the next line moves up under the finger
  shieldTap()
  const reply = await actions.$busy(async () => {
    // Quantity changes still waiting go out first, so that none of them reaches the server after
    // its line was deleted.
    await list.quantities.flush()
    return actions.$callapi('user/delShopCart', { ids: ids.join(',') })
  })
  // without an answer nobody knows whether they are gone
  if (!reply) void list.load({ keepsNone: true, quiet: true })
  // An answer without data is a refusal: the lines are still there, so nobody is told that they
  // went.
  if (!reply?.data) return false
  // Told without a quantity, rows elsewhere that show these products take their lines as gone.
  tellOfLines(ids)
  return true
}

export async function deleteLine(actions: PageActions, list: PurchaseList, line: CartLine): Promise<void> {
  void $monitor({ content: '删除' })
  if (!(await remove(actions, list, [line.id]))) return
  void $toast('删除成功')
  list.dropCoupon(line)
  const groups = list.selection.groups.map((group) => ({ ...group, lines: group.lines.filter((id) => id !== line.id) }))
  // A group whose last ticked line was deleted leaves the selection too, so no group with empty
  // `lines` remains.
  list.selection = { ...list.selection, groups: groups.filter(({ lines }) => lines.length) }
  const group = list.groupOf(line)
  // Takes the line off the screen at once, without waiting for the reload below.
  if (group) group.items = group.items.filter(({ id }) => id !== line.id)
  await list.load({ keepsNone: true, quiet: true })
}

export async function deleteSelected(actions: PageActions, list: PurchaseList): Promise<void> {
  void $monitor({ content: '删除' })
  const ids = list.selection.groups.flatMap(({ lines }) => lines)
  if (!ids.length) return void $toast('请选择商品后再删除')
  if (!(await actions.$query('是否删除所有已选商品'))) return
  // Collected before the request starts, because the report below needs the products and
  // quantities, not just the ids.
  const lines = list.goods.groups.flatMap(({ items }) => items).filter(({ id }) => ids.includes(id))
  const deleted = remove(actions, list, ids)
  const products = lines.map((line) => ({ ...reported(line), quantity: line.quantity }))
  $monitorobjs({ event: 'AddCart', content: '从购物车删除商品', name: 'shopcart' }, products, 'product')
  if (!(await deleted)) return
  list.selection = nothing()
  list.coupons.dropAll()
  void $toast('删除成功')
  await list.load({ keepsNone: true, quiet: true })
}
