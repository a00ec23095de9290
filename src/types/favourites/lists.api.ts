import type { Product, Supplier } from '../product/product'

export interface ListedSupplier extends Supplier {
  /** name of its sub-station */
  warehouse?: string
}

export interface ListedProduct extends Product {
  /** the tier whose reduction the list shows */
  curbulk?: { reduce?: number } | null
  /** id of its place in the user's column */
  recid?: number
}

export interface SupplierGroup {
  supplier: ListedSupplier
  product: ListedProduct[]
}

declare module '../contract' {
  interface ApiContract {
    /** `total` counts the groups, `count` the products */
    'user/getUserCollectionproduct': Call<PageRequest, PagedResult<SupplierGroup> & { count?: number }>
    'user/getUserCollectionsupplier': Call<PageRequest, PagedResult<ListedSupplier>>
    'user/getHideSupplierPProduct': Call<PageRequest, PagedResult<SupplierGroup> & { count?: number }>
    'user/delHideSupplierPProduct': Call<{ pids: number | number[] }, object>
    'user/getUserReccolumProduct': Call<PageRequest & { q__product__name__icontains: string }, PagedResult<ListedProduct>>
    'user/setReProduct': Call<{ reps: { id: number; ordering: string }[]; action: 'delete' | 'ordering' }, object>
  }
}
