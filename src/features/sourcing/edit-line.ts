import { pageLink } from '@/runtime/pages'
import type { PageActions } from '@/services/actions/page-actions'
import type { OrderId } from './stored-drafts'

interface LineQuery {
  /** the key that the pages of one order share */
  draft: string
  orderId: OrderId
  /** the line to change; none adds one */
  itemId?: number | ''
  /** variety */
  ppId: number | ''
  /** JSON */
  attr?: string
  /** JSON */
  orderdata?: string
  new_buyer_id?: number | string | null
  /** without the table of the sellers' stock */
  hideItem?: boolean
}

/** Opens the form of a demand line; answers the order that it has worked on. */
export const editLine = ({ $selectData }: PageActions, query: LineQuery) =>
  $selectData<OrderId>(pageLink('/pages/transfer/item/eidtitem', { select: 'transfergoods', ...query }))

/** Links say "null" for no id. */
export const idIn = (text: string | undefined): string | null => (text && text !== 'null' ? text : null)
