import type { PageActions } from '@/services/actions/page-actions'
import { $toast } from '@/services/dialogs/dialogs'
import type { OrderItem } from '@/types/orders/order'

/** Blocks the variety of a line's supplier for the buyer, or lifts the block. */
export async function toggleBlock({ $query, $send }: PageActions, item: OrderItem): Promise<void> {
  const isBlocked = !!item.ishidepproduct
  if (!(await $query(isBlocked ? '确定打开屏蔽的该供货商的品种' : '确定屏蔽该供货商的品种', '温馨提示'))) return
  const reply = await $send('user/hideSupplierPProduct', { iid: item.id })
  if (!reply?.data) return
  item.ishidepproduct = isBlocked ? '' : reply.data
  void $toast(isBlocked ? '取消屏蔽成功' : '屏蔽成功')
}
