import { $callapi } from '@/services/api/api'
import { $doing, $done, $query, $toast } from '@/services/dialogs/dialogs'
import type { OrderItem } from '@/types/orders/order'

/** Blocks the variety of a line's supplier for the buyer, or lifts the block. */
export async function toggleBlock(item: OrderItem): Promise<void> {
  const isBlocked = !!item.ishidepproduct
  if (!(await $query(isBlocked ? '确定打开屏蔽的该供货商的品种' : '确定屏蔽该供货商的品种', '温馨提示'))) return
  $doing()
  const reply = await $callapi('user/hideSupplierPProduct', { iid: item.id })
  $done()
  if (!reply?.data || reply.code) return
  item.ishidepproduct = isBlocked ? '' : reply.data
  void $toast(isBlocked ? '取消屏蔽成功' : '屏蔽成功')
}
