import type { Product } from '../../src/types/product'
import { paged, signedIn, type Family } from '../family'
import { seenBy } from '../favourites'
import { productOf, products } from '../market'

/** The best grade of every variety first, then the next one; what is sold out comes after the others. */
const rank = ({ id, stock }: Product) => (id % 10) + (stock ? 0 : 0.5)

export const goods: Family = {
  'mall/getIndexAdProducts': (request, { world }) => {
    const page = paged([...products(world).values()].sort((a, b) => rank(a) - rank(b)), request)
    return { ...page, items: page.items.map((product) => seenBy(world, product)) }
  },
  'user/addProductToReccolumn': ({ pid }, context) => {
    signedIn(context)
    productOf(context.world, pid).collectrec = true
    return {}
  },
}
