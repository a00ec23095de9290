import type { Product } from '../product/product'

declare module '../contract' {
  interface ApiContract {
    /** goods that the home page recommends */
    'mall/getIndexAdProducts': Call<PageRequest, PagedResult<Product>>
    /** puts a product into the user's own trader column */
    'user/addProductToReccolumn': Call<{ pid: number }, object>
  }
}
