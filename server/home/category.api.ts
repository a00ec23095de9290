/*
 * Fills the tabs of the category page with promoted and recommended products, auction rooms and
 * shop supplies. Each list is built anew from the products or supplies of the device and then cut
 * into pages. Except for the supplies, only goods in stock are taken.
 */
import type { AuctionRoom } from '../../src/types/home/category.api'
import type { Product } from '../../src/types/product/product'
import { paged, type Context, handle } from '../core/handlers'
import { avatars } from '../core/pictures/avatars'
import { suppliers } from '../product/catalogue/sellers'
import { isFavourite, seenBy } from '../product/favourites'
import { products } from '../product/products'
import { productView, supplies } from '../supplies/catalogue'

const cover = ({ images }: Product) => images?.split(';')[0]
const onSale = ({ device }: Context) => [...products(device).values()].filter(({ stock }) => stock > 0)

/**
 * Which products are promoted and what their sales look like follows from the id alone, bulkable
 * goods aside, so the answer is the same on each call. Product 1012 is in, as 1012 % 5 is 2; its
 * count is 7084 % 90 = 64, and it shows no avatars because 4 divides its id.
 */
const promoted = (context: Context): Product[] =>
  onSale(context)
    .filter(({ bulkable, id }) => bulkable || id % 5 === 2)
    .map((product) => ({
      ...seenBy(context.device, product),
      firstimg: cover(product),
      hotsaleinfo: {
        count: (product.id * 7) % 90,
        icon: product.id % 4 ? avatars(context.origin, 10) : [],
      },
    }))

/**
 * A room has the id of its seller, and favourites of the kind 'live' are looked up by that id. The
 * picture is the cover of his first product on sale, so each of these sellers needs one in stock.
 */
const rooms = (context: Context): AuctionRoom[] =>
  suppliers.slice(0, 5).map(({ id, name, regions }) => {
    const goods = onSale(context).filter(({ supplier }) => supplier?.id === id)
    return {
      id,
      name: `${name}专场`,
      host: `主播：${name} · ${regions}`,
      firstimg: `${cover(goods[0]!)}?w=750&h=420`,
      iscollected: isFavourite(context.device, 'live', id),
      products: goods.map(({ images, stock }) => ({ images, stock })),
    }
  })

/** What the tab of the categories lists. */
handle({
  'mall/getPromoteProducts': (request, context) => paged(promoted(context), request),
  'mall/getRecProducts': (request, context) => {
    const recommended = onSale(context).filter(({ productbrands, id }) => (request.tag === 'quality' ? productbrands : id % 5 === 0))
    return paged(
      recommended.map((product) => ({ ...seenBy(context.device, product), firstimg: cover(product) })),
      request,
    )
  },
  'mall/getRoomList': (request, context) => paged(rooms(context), request),
  'mall/getSecShopProducts': (request, { device, origin }) =>
    paged(
      supplies(device).map((supply) => productView(supply, origin)),
      request,
    ),
})
