import type { PageRequest } from '../contract'
import type { ShopProduct } from './shop-product'

export interface MallShopQuery extends PageRequest {
  whid?: string
  keyword?: string
  q__shopclassify_id?: string
  q__shopseller_id?: number
  /** "needreward" asks for goods whose promotion is rewarded */
  flag?: string
}

declare module '../contract' {
  interface ApiContract {
    'shop/getMallShop': Call<MallShopQuery, PagedResult<ShopProduct>>
  }
}
