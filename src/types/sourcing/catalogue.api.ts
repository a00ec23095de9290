import type { Classify } from '../app/reference'
import type { Attribute, Product } from '../product/product'
import type { AttributeRecord, CatalogueProduct, StockGroup } from './demand'

/** Tabs that are no category. */
export const FREQUENT_TAB = -1
export const RECOMMENDED_TAB = -2

/** Keeps a list to the goods in stock on a day. */
interface StockFilter {
  key?: string
  showstock?: boolean
  onlystock?: boolean
  date?: string
  colorid?: number | ''
}

export interface VarietyFilter extends StockFilter {
  q__classify_id?: number | ''
  q__name__icontains__or__keyword__icontains?: string
}

interface RecommendedFilter extends StockFilter {
  q__product__name__icontains__or__product__pproduct__keyword__icontains?: string
  q__product__pproduct__classify_id?: number | ''
}

declare module '../contract' {
  interface ApiContract {
    'trans/getClassifys': Call<object, Classify[]>
    'pre/getClassifys': Call<{ reckey?: string }, Classify[]>
    'trans/getPProductList': Call<PageRequest & VarietyFilter, PagedResult<CatalogueProduct>>
    'pre/getPProductList': Call<PageRequest & VarietyFilter, PagedResult<CatalogueProduct>>
    'mall/getPProduct': Call<{ ppid: number | string }, CatalogueProduct>
    'trans/getClassifyColors': Call<{ cid: number | '' }, Attribute[]>
    'pre/getRecommendClassifys': Call<VarietyFilter, Classify[]>
    'pre/getRecommendProductList': Call<PageRequest & RecommendedFilter, PagedResult<Product>>
    /** with `attr` the products that have those attributes, else all of the variety in groups */
    'trans/getProducts': Call<
      { pid: number | string; date?: string | null; attr?: AttributeRecord; colorid?: number },
      Product[] | StockGroup[]
    >
  }
}
