/*
 * Handles the taps on a purchase list line that concern its product: keeping it as a favourite,
 * opening its page and looking for similar goods.
 */
import { setFavourite } from '@/features/product/favourite'
import { pageLink } from '@/runtime/pages'
import type { PageActions } from '@/services/actions/page-actions'
import { $toast } from '@/services/dialogs/dialogs'
import type { CartLine } from '@/types/purchase-list/cart'
import type { StationId } from './station'

export async function switchFavourite(actions: PageActions, line: CartLine): Promise<void> {
  const isKept = !line.is_collected
  // The line's own flag follows only after `setFavourite` has succeeded, so a failed change leaves
  // the mark as it was.
  if (await setFavourite(actions, line.product, isKept)) line.is_collected = isKept
}

/**
 * A product no longer on sale gets a message in place of its page.
 */
export function openDetail({ $goto }: PageActions, { product }: CartLine, itemtype?: string): void {
  if (!product.is_saling) void $toast('商品已下架')
  else void $goto(pageLink('/pages/mall/detail', { pid: product.id, itemtype }))
}

/**
 * Searches by the product's name within the given station, narrowed by colour id where the product
 * has one.
 */
export const findSimilar = ({ $goto }: PageActions, { product }: CartLine, whid: StationId) =>
  $goto(
    pageLink('/pages/mall/index', {
      keyword: product.name,
      expand: true,
      whid,
      colorid: product.attribute?.color?.id,
      ppid: product.pproduct_id,
    }),
  )
