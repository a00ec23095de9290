/*
 * Derives what pages show and share of an endorsed product from its record: form fields, price,
 * stock, income and link. The helpers keep no state and leave their input as it is. Numbers may be
 * missing or come as text, so several pass through Number with a fallback.
 */
import { attributeLine } from '@/features/product/attributes'
import { reachedTier } from '@/features/product/tiers'
import { pageLink } from '@/runtime/pages'
import { $firstImage } from '@/services/config/image'
import { asList } from '@/services/format/list'
import { $m } from '@/services/format/number'
import type { ShareData } from '@/types/app/share'
import type { CollectProduct } from '@/types/collect/collect'
import type { EndorsedProduct } from '@/types/endorsers/endorser.api'
import type { FormFields } from '@/types/kit/form-field'
import type { AttributeName } from '@/types/product/product'

export const ENDORSED_FIELDS: FormFields = [
  { name: 'title', title: '标题', required: true },
  { name: 'intro', title: '描述', size: 'large', required: false },
  { name: 'video', title: '视频', type: 'video', required: false, placeholder: '请填写视频' },
  { name: 'images', title: '图片', type: 'images', max: 9, required: true },
]

/** A record's video with its mark; "" for none. */
export function videoOf({ video }: { video?: string }): string {
  // The text 'None' also stands for no video.
  if (!video || video === 'None') return ''
  return video.includes('#video') ? video : `${video}#video`
}

/**
 * The price of the tier that the quantity reaches, else sellprice. With tiers of 9.5 from 10 and 9
 * from 20, a quantity of 25 costs 9. A price that is no number becomes 0.
 */
export const unitPrice = ({ bulkset, sellprice }: CollectProduct, quantity: unknown): number =>
  Number(reachedTier(asList(bulkset), quantity)?.price ?? sellprice) || 0

export const bundlesBought = ({ rawstock, stock }: CollectProduct): number => (Number(rawstock) || 0) - (Number(stock) || 0)

/** How much is left, from 0 to 1; a quarter or less is scarce. */
export function stockLeft({ stock, rawstock = 0 }: CollectProduct): { share: number; scarce: boolean } {
  // With rawstock 0 the quotient is Infinity, limited to 1, or NaN for no stock either, turned
  // into 0. The check stock > 0 comes first, so a product that is sold out is scarce without a
  // division by 0.
  return { share: Math.max(0, Math.min(1, stock / rawstock || 0)), scarce: !(stock > 0 && rawstock / stock < 4) }
}

/** These properties of the flower and the weight of a bundle, in one line. */
export const propertiesOf = (product: CollectProduct, names: AttributeName[]): string =>
  [attributeLine(product, names), product.weight && `${product.weight}kg`].filter(Boolean).join(' ')

export function incomeRule({ finalinrate, finalincomequantity }: EndorsedProduct): string {
  // A rate of 0 or none falls through to the amount, and an amount of 0 to an empty text.
  if (Number(finalinrate)) return `${finalinrate}%`
  return Number(finalincomequantity) ? `￥${finalincomequantity}/每扎` : ''
}

/** What is shared of an offer; the link names the user who passes it on. */
export function shareOf(endorsed: EndorsedProduct, userId: number): ShareData & { _promote_user_id: number } {
  const { id, title = '', intro, images, collectproduct: product } = endorsed
  // The offer's own picture goes first; the product's is the fallback.
  const picture = $firstImage(images) || product?.firstimg
  return {
    title: `${title} ￥${$m(product?.bulkpickprice)}～${$m(product?.sellprice)}`,
    imageUrl: picture ? `${picture}!normal` : '',
    content: intro,
    path: pageLink('/pages/collectpick/buyer/detail', { title, id, _promote_user_id: userId }),
    objid: id,
    _promote_user_id: userId,
    model: 'CollectionSpokeProduct',
  }
}
