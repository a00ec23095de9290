/*
 * Answers the product page with one object: the product as the user sees it, plus reviews, the
 * seller's posts and fixed texts on care and delivery. An unknown pid ends in the refusal that
 * productOf throws.
 */
import { handle } from '../core/handlers'
import { postsShowing } from '../social/posts'
import { warehouses } from './catalogue/sellers'
import { isFavourite, seenBy } from './favourites'
import { productOf } from './products'
import { reviewsOf } from './review.api'

const CARE = '<p>到货后剪根 2～3 厘米，去掉水下的叶子，深水醒花 4 小时。</p><p>每天换水，远离水果和空调风口，可养 7～10 天。</p>'
const DELIVERY =
  '<p><b>发货说明</b></p><p>当日 17:00 前付款，当晚冷链发出；昆明次日达，省外 2～3 天。</p><p>到货后 24 小时内可申请售后。</p>'

handle({
  'mall/getProductdetail': ({ pid }, { device, origin }) => {
    const product = productOf(device, pid)
    // The spread comes first, so the fields named below win over the product's own. The warehouse
    // id is undefined where no name matches, and a new seller gets an empty list of posts.
    return {
      ...seenBy(device, product),
      iscollection: isFavourite(device, 'product', product.id),
      sales: product.totalsales,
      weight: 0.8,
      comments: reviewsOf(product.id, origin).slice(0, 3),
      koubeidesc: '仅展示最近三个月的口碑',
      suppliericon: product.images?.split(';')[0],
      supplier_warehouse_id: warehouses.find(({ name }) => name === product.supplier_warehouse_text)?.id,
      social_info: product.supplier?.is_new ? [] : postsShowing(product.supplier?.id, { device, origin }),
      maintain: { detail: CARE },
      deliveryInstructions: { intro: '现在下单，今晚发出', detail: DELIVERY },
    }
  },
})
