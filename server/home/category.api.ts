import type { AuctionRoom } from '../../src/types/home/category.api'
import type { Product } from '../../src/types/product/product'
import type { ShopProduct, ShopSkuData } from '../../src/types/supplies/shop-product'
import { userSlice } from '../core/devices'
import { paged, Refusal, signedIn, type Context, handle } from '../core/handlers'
import { suppliers } from '../product/catalogue/sellers'
import { isFavourite, seenBy } from '../product/favourites'
import { products } from '../product/products'

const cents = (amount: number) => Math.round(amount * 100) / 100
const cover = ({ images }: Product) => images?.split(';')[0]
const onSale = ({ device }: Context) => [...products(device).values()].filter(({ stock }) => stock > 0)

const FLORISTS = [
  'carnation-pink',
  'tulip-red',
  'lily-white',
  'sunflower-yellow',
  'rose-purple',
  'gerbera-orange',
  'hydrangea-blue',
  'lisianthus-pink',
  'rose-champagne',
  'tulip-yellow',
]

const promoted = (context: Context): Product[] =>
  onSale(context)
    .filter(({ bulkable, id }) => bulkable || id % 5 === 2)
    .map((product) => ({
      ...seenBy(context.device, product),
      firstimg: cover(product),
      hotsaleinfo: {
        count: (product.id * 7) % 90,
        icon: product.id % 4 ? FLORISTS.map((name) => `${context.origin}/pictures/${name}.webp`) : [],
      },
    }))

const rooms = (context: Context): AuctionRoom[] =>
  suppliers.slice(0, 5).map(({ id, name, regions }) => {
    const goods = onSale(context).filter(({ supplier }) => supplier?.id === id)
    return {
      id,
      name: `${name}专场`,
      host: `主播：${name} · ${regions}`,
      firstimg: `${cover(goods[0]!)}?w=750&h=420`,
      iscollected: isFavourite(context.device, 'live', id),
      products: goods.slice(0, 8).map(({ images, stock }) => ({ images, stock })),
    }
  })

type Supply = [name: string, picture: string, price: number, colours?: string[]]

const supplies: Supply[] = [
  ['雾面欧雅纸 20张', 'rose-pink', 12.8, ['奶油白', '雾霾蓝', '豆沙粉']],
  ['缎面丝带 2.5cm×20m', 'lisianthus-champagne', 6.5, ['香槟', '酒红', '墨绿']],
  ['加厚鲜花保鲜袋 50个', 'carnation-red', 9.9],
  ['花泥 方砖 20块', 'eucalyptus-green', 26],
  ['手提抱抱桶 10个', 'tulip-pink', 32, ['白色', '牛皮色']],
  ['营养液 5ml×100袋', 'hydrangea-green', 18],
  ['玻璃花瓶 直筒 25cm', 'gypsophila-white', 15.8],
  ['园艺剪刀 防锈', 'chrysanthemum-yellow', 22.5],
  ['贺卡 50张', 'lily-pink', 8.8],
  ['LED 灯串 2m×10条', 'sunflower-yellow', 19.9],
  ['打刺钳', 'rose-red', 11],
]

const supplyOf = ([name, picture, price]: Supply, index: number, origin: string): ShopProduct => ({
  id: index + 1,
  name,
  images: `${origin}/pictures/${picture}.webp?w=400&h=400&text=${encodeURIComponent(name.split(' ')[0]!)}`,
  price,
  stock: 600 - index * 37,
  minquantity: 1,
  maxquantity: 0,
  status: 1,
  bulkable: index % 3 === 0,
  bulkset: index % 3 === 0 ? [{ quantity: 10, reduce: 0.5 }] : [],
  shopseller: { id: 1 + (index % 2), showname: index % 2 ? '斗南花艺辅料' : '花匠资材仓', shopstate: '' },
})

function supplyToPick(id: number, origin: string): ShopSkuData {
  const supply = supplies[id - 1]
  if (!supply) throw new Refusal('商品不存在或已下架')
  const colours = supply[3] ?? []
  return {
    product: supplyOf(supply, id - 1, origin),
    sku: colours.map((color, at) => ({ color, price: cents(supply[2] + at * 0.5), stock: 120 - at * 30, images: '' })),
    attr: colours.length ? [{ key: 'color', name: '颜色' }] : [],
  }
}

interface SuppliesRow {
  id: number
  product_id: number
  quantity: number
  sku: string | null
}

/** What a user has on the cart of the supplies mall. */
const suppliesCart = userSlice(() => [] as SuppliesRow[])

function putOnCart(context: Context, row: Omit<SuppliesRow, 'id'>): { id: number } {
  const cart = suppliesCart(context.device, signedIn(context))
  supplyToPick(row.product_id, context.origin)
  const present = cart.find((each) => each.product_id === row.product_id && each.sku === row.sku)
  if (present) present.quantity += row.quantity
  else cart.push({ ...row, id: cart.length + 1 })
  return { id: (present ?? cart.at(-1)!).id }
}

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
  'mall/getSecShopProducts': (request, { origin }) =>
    paged(
      supplies.map((supply, index) => supplyOf(supply, index, origin)),
      request,
    ),
  'shop/getReadyAddCartProduct': ({ spid }, { origin }) => supplyToPick(Number(spid), origin),
  'shop/addShopCart': ({ product_id, quantity, sku }, context) => ({
    item: putOnCart(context, { product_id: Number(product_id), quantity: Number(quantity), sku }),
  }),
  'shop/addShopCarts': ({ itemsjson }, context) => ({
    items: (JSON.parse(itemsjson) as { product_id: number; quantity: number; sku: object }[]).map((each) =>
      putOnCart(context, { ...each, sku: JSON.stringify(each.sku) }),
    ),
  }),
})
