import type { PageActions } from '@/services/actions/page-actions'
import { $firstImage } from '@/services/config/image'
import { addMoney } from '@/services/format/money'
import { $monitor } from '@/services/monitor'
import type { AuctionRoom } from '@/types/home/category.api'
import type { FavouriteKind } from '@/types/product/collection.api'
import type { FlashSale, Product } from '@/types/product/product'
import { attributeOf } from './attributes'
import { toggleFavourite } from './favourite'

/** Puts a product or a live room among the user's favourites, or takes it out again. */
export async function collection(
  actions: PageActions,
  item: Parameters<typeof toggleFavourite>[1],
  model: FavouriteKind = 'product',
): Promise<void> {
  void $monitor({ content: `${item.iscollected ? '取消收藏' : '收藏'} ${model} ${item.id}`, id: item.id })
  await toggleFavourite(actions, item, model)
}

const priced = (name: string, level: string | undefined, norm: string | undefined, price: number | string) =>
  `${name}${level ? `${level}级 ` : ''}${norm ?? ''} ￥${price} `

export function repost(actions: PageActions, item: AuctionRoom, kind: 'live'): void
export function repost(actions: PageActions, item: Product, kind?: 'product'): void
export function repost(actions: PageActions, item: AuctionRoom | Product, kind = 'product'): void {
  if (kind === 'live') shareRoom(actions, item as AuctionRoom)
  else shareProduct(actions, item as Product)
}

/** The market on the goods of one room. */
export const roomPath = ({ id }: Pick<AuctionRoom, 'id'>): string => `/pages/mall/index?expand=true&keyword=P${id}`

function shareRoom({ $share }: PageActions, room: AuctionRoom): void {
  const title = `直播间${room.name}`
  $share({ title, content: title, imageUrl: room.firstimg, path: roomPath(room), objid: room.id, model: 'LiveRoom' })
}

const titleOf = (product: Product) => priced(product.name, attributeOf(product, 'level'), attributeOf(product, 'norm'), product.price)

/** Shares a product with its supplier's name in place of its description. */
export const repostOfSupplier = (actions: PageActions, product: Product): void =>
  shareProduct(actions, product, `${product.supplier?.name ?? ''} ${titleOf(product)}`)

function shareProduct({ $share }: PageActions, product: Product, content = product.info || ' '): void {
  $share({
    title: titleOf(product),
    content,
    imageUrl: coverOf(product),
    path: `/pages/mall/detail?pid=${product.id}`,
    objid: product.id,
    model: 'Product',
  })
}

/** Some lists send the cover alone, others all pictures. */
export const coverOf = ({ firstimg, images }: Pick<Product, 'firstimg' | 'images'>): string | undefined => firstimg || $firstImage(images)

/** Flash sales name their qualities as plain texts. */
type OfferedSale = FlashSale & { attribute_dict?: { level?: string; norm?: string } | null }

/** Shares a product of a flash sale. */
export function invite({ $share }: PageActions, sale: OfferedSale): void {
  const title = priced(sale.name, sale.attribute_dict?.level, sale.attribute_dict?.norm, addMoney(sale.price, sale.addprice))
  $share({
    title,
    content: title,
    imageUrl: coverOf(sale),
    path: `/pages/mall/seckill?id=${sale.id}`,
    objid: sale.id,
    model: 'SeckillProduct',
  })
}
