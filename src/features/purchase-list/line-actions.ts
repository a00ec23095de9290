import { setFavourite } from '@/features/product/favourite'
import { pageLink } from '@/runtime/pages'
import { $toast } from '@/services/dialogs/dialogs'
import { $goto } from '@/services/links/goto'
import type { CartLine } from '@/types/purchase-list/cart'
import type { StationId } from './station'

export async function switchFavourite(line: CartLine): Promise<void> {
  const isKept = !line.is_collected
  if (await setFavourite(line.product, isKept)) line.is_collected = isKept
}

export function openDetail({ product }: CartLine, itemtype?: string): void {
  if (!product.is_saling) void $toast('商品已下架')
  else void $goto(pageLink('/pages/mall/detail', { pid: product.id, itemtype }))
}

export const findSimilar = ({ product }: CartLine, whid: StationId) =>
  $goto(
    pageLink('/pages/mall/index', {
      ...{ keyword: product.name, expand: true, whid, colorid: product.attribute?.color?.id, ppid: product.pproduct_id },
    }),
  )
