/*
 * Answers one page of goods that a user buys often: those bought before when the tag asks for
 * "frequent", the favourites otherwise, in the shape of a sellable product.
 */
import { handle, paged, signedIn } from '../core/handlers'
import { BUNDLE_WEIGHT } from '../orders/orders'
import { favourites } from '../product/favourites'
import { hasVipPrices, products } from '../product/products'
import { boughtProducts } from './bought'

handle({
  'user/getNewFrequently': (request, context) => {
    const { device } = context
    const account = signedIn(context)
    const kept = favourites(device, account).items.filter(({ model }) => model === 'product')
    // A favourite whose product is not in the map gives [], which flatMap drops, so the list has
    // no holes.
    const goods =
      request.tag === 'frequent' ? boughtProducts(device, account) : kept.flatMap(({ objid }) => products(device).get(objid) ?? [])
    const blocked = (account.user.userexcludesuplierpproduct ?? []) as number[]
    const listed = goods.map((each) => ({
      ...each,
      is_saling: true,
      supliertrade: true,
      weight: BUNDLE_WEIGHT,
      userexclude: blocked.includes(each.id),
    }))
    // The count covers all the goods, not just those on this page.
    return { ...paged(listed, request), product_count: goods.length, isvip: hasVipPrices(account), whid: 1 }
  },
})
