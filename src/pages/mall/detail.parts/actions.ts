/*
 * Serves the buttons of a product page: keeping the product, sharing it, and sending feedback or a
 * complaint. The dialogs, sharing and navigation are passed in as `FirstActions`, and the only
 * thing changed here is the product's `iscollection`. Titles and texts are pieced together by
 * `spaced`, which drops empty parts, so a missing supplier leaves no stray blank.
 */
import { attributeOf, gradeOf } from '@/features/product/attributes'
import { toggleFavourite } from '@/features/product/favourite'
import { pageLink } from '@/runtime/pages'
import type { FirstActions } from '@/services/actions/first-actions'
import { $firstImage } from '@/services/config/image'
import { WORK_ORDER_CLASS_IDS } from '@/services/config/records'
import { $monitor, $monitorobjs } from '@/services/monitor'
import type { ShareData } from '@/types/app/share'
import type { ProductDetail } from '@/types/product/detail.api'

const spaced = (...texts: (string | undefined)[]) => texts.filter(Boolean).join(' ')

/** Name, grade and packing, as titles tell them. */
export const titleOf = (product: ProductDetail): string => spaced(`${product.name ?? ''}${gradeOf(product)}`, attributeOf(product, 'norm'))

/**
 * `iscollection` goes first because `collection` writes its outcome there; `iscollected` decides
 * only while that field is null or undefined.
 */
export const isKept = (product: ProductDetail): boolean => !!(product.iscollection ?? product.iscollected)

export async function collection(actions: FirstActions, product: ProductDetail): Promise<void> {
  void $monitor({ content: '收藏', id: product.id })
  // The toggle works on this small record, and the product takes over the state only once the call
  // has ended.
  const kept = { id: product.id, name: product.name, iscollected: isKept(product) }
  await toggleFavourite(actions, kept)
  product.iscollection = kept.iscollected
}

/** The price stays out of it: it depends on who looks. */
export function shareData(product: ProductDetail, itemtype: string): ShareData {
  // The supplier always heads the content, but heads the title only when `itemtype` is not
  // 'collects'.
  const described = spaced(product.name, gradeOf(product), attributeOf(product, 'norm'), '￥??')
  return {
    title: ` ${itemtype === 'collects' ? described : spaced(product.supplier?.name, described)}`,
    content: spaced(product.supplier?.name, described),
    imageUrl: $firstImage(product.images, 'normal'),
    path: `/pages/mall/detail?pid=${product.id}&itemtype=${itemtype}`,
    objid: product.id,
    model: 'Product',
  }
}

export function repost({ $share }: FirstActions, product: ProductDetail, itemtype: string): void {
  $share(shareData(product, itemtype))
  $monitorobjs({ content: '分享商品', event: 'Share', name: 'detail' }, product, 'product')
}

export async function readyFeedback({ $choiceAction, $goto }: FirstActions, product: ProductDetail): Promise<void> {
  // The answer is the index of the entry: 0 opens a plain feedback form, 1 a complaint with the
  // title filled in, and anything else opens nothing.
  const chosen = await $choiceAction(['反馈建议', '商品投诉'])
  const title = spaced('投诉', product.supplier?.name, `${product.name}${gradeOf(product)}`, `P${product.id}`)
  if (chosen === 0) void $goto(pageLink('/pages/me/workorder/create', { classify: WORK_ORDER_CLASS_IDS.feedback }))
  else if (chosen === 1) void $goto(pageLink('/pages/me/workorder/create', { classify: WORK_ORDER_CLASS_IDS.productComplaint, title }))
}
