/*
 * Carries out the taps on a product row other than those on its quantity: opening pages, keeping
 * as a favourite, adding to a column and sharing. The page's actions are passed in, so the
 * functions hold no state of their own; what they change is the product they are given. Reports
 * carry the shared `SITE` name.
 */
import type { FirstActions } from '@/services/actions/first-actions'
import { $firstImage } from '@/services/config/image'
import { $monitor, $monitorobjs } from '@/services/monitor'
import type { Product } from '@/types/product/product'
import { attributeOf, gradeOf } from '../attributes'
import { toggleFavourite } from '../favourite'
import { keepKnown } from '../known'

const SITE = 'vdr-detailbuytwo'

/** Reports a tap on a control of a row. */
export const reportTap = (product: Product, content: string) => void $monitor({ content, id: product.id, name: SITE })

/** Reports what happened to a product. */
export const reportProduct = (product: Product, event: string, content: string) =>
  $monitorobjs({ event, content, name: SITE }, product, 'product')

export function openDetail({ $goto }: FirstActions, product: Product): void {
  reportProduct(product, 'ProductClick', '详情页')
  keepKnown(product)
  void $goto(`/pages/mall/detail?pid=${product.id}`)
}

export function openPost({ $goto }: FirstActions, product: Product, post: number, pageSite = ''): void {
  reportProduct(product, 'ProductClick', 'Tavimo')
  void $goto(`/pages/social/index?id=${post}&from=${pageSite}`)
}

export function switchFavourite(actions: FirstActions, product: Product): void {
  // Read before the toggle starts, so the word names what the tap asks for: a product already kept
  // gives "取消收藏". The reports do not wait for the toggle's result.
  const content = product.iscollected ? '取消收藏' : '收藏'
  void toggleFavourite(actions, product)
  reportTap(product, content)
  reportProduct(product, 'Collect', content)
}

export async function addToColumn({ $send }: FirstActions, product: Product): Promise<void> {
  const reply = await $send('user/addProductToReccolumn', { pid: product.id }, { busy: false })
  // The mark is set only once the server has answered with data; after a refusal the row stays as
  // it was.
  if (reply?.data) product.collectrec = true
}

/** Shares a product without its price, which depends on who looks. */
export function shareProduct({ $share }: FirstActions, product: Product): void {
  // Empty parts are filtered out before joining, so a product without a grade or norm leaves no
  // double spaces: with the norm missing, grade "A" gives "A ￥??".
  const quality = [gradeOf(product), attributeOf(product, 'norm'), '￥??'].filter(Boolean).join(' ')
  const name = `${product.supplier?.name ?? ''} ${product.name}`
  $share({
    title: `${name}${quality}`,
    content: `${name} ${quality}`,
    imageUrl: $firstImage(product.images),
    path: `pages/mall/detail?pid=${product.id}`,
    objid: product.id,
    model: 'Product',
  })
  reportProduct(product, 'Share', '分享商品')
}
