import type { Product } from '../../src/types/product/product'
import { paged, signedIn, handle } from '../core/handlers'
import { addToColumn } from '../favourites/column'
import { seenBy } from '../product/favourites'
import { productOf, products } from '../product/products'

/** The best grade of every variety first, then the next one; what is sold out comes after the others. */
const rank = ({ id, stock }: Product) => (id % 10) + (stock ? 0 : 0.5)

handle({
  'mall/getIndexAdProducts': (request, { device }) => {
    const page = paged(
      [...products(device).values()].sort((a, b) => rank(a) - rank(b)),
      request,
    )
    return { ...page, items: page.items.map((product) => seenBy(device, product)) }
  },
  'user/addProductToReccolumn': ({ pid }, context) => {
    const product = productOf(context.device, pid)
    addToColumn(context.device, signedIn(context), product.id)
    product.collectrec = true
    return {}
  },
})
