import type { Product } from '../product/product'
import type { ShopProduct } from '../supplies/shop-product'

/** A room in which goods are auctioned live. */
export interface AuctionRoom {
  id: number
  name: string
  firstimg?: string
  host?: string
  iscollected?: boolean
  products?: Pick<Product, 'images' | 'stock'>[] | null
}

declare module '../contract' {
  interface ApiContract {
    'mall/getPromoteProducts': Call<PageRequest, PagedResult<Product>>
    /** recommendations of one kind; kinds come with the index data */
    'mall/getRecProducts': Call<PageRequest & { tag?: string }, PagedResult<Product>>
    'mall/getRoomList': Call<PageRequest, PagedResult<AuctionRoom>>
    'mall/getSecShopProducts': Call<PageRequest, PagedResult<ShopProduct>>
  }
}
