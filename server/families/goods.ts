import { paged, signedIn, type Family } from '../family'
import { seenBy } from '../favourites'
import { productOf, products } from '../market'

/** The best grade of every variety first, then the next one. */
const gradeOf = (id: number) => id % 10

export const goods: Family = {
  'mall/getIndexAdProducts': (request, { world }) => {
    const page = paged([...products(world).values()].sort((a, b) => gradeOf(a.id) - gradeOf(b.id)), request)
    return { ...page, items: page.items.map((product) => seenBy(world, product)) }
  },
  'user/addProductToReccolumn': ({ pid }, context) => {
    signedIn(context)
    productOf(context.world, pid).collectrec = true
    return {}
  },
}
