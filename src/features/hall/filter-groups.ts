import { asList } from '@/services/format/list'
import type { ProductsDataDic } from '@/types/hall/hall.api'
import type { FilterGroup, StateToggle } from '@/types/kit/filter'

export const FILTER_TYPES = 'color,level,norm,length,maturity,flaw,feature,ppbrand,pproductgroup,promoteflags'

/** What sets the panel of one list apart from that of another. */
export interface FilterOffer {
  /** the switch for the best sellers */
  quality?: boolean
  /** the switch for goods in stock, where the page has none of its own */
  stock?: boolean
  /** the switch for sellers who give invoices */
  invoice?: boolean
  brands?: boolean
}

/** What the panel offers: a property that all products share does not narrow the list. */
export function filterGroups(data: ProductsDataDic, offer: FilterOffer): FilterGroup[] {
  const group = (kind: string, key: string, title: string, least = 0): FilterGroup[] => {
    const range = asList(data[kind])
    return range.length >= least ? [{ key, title, range }] : []
  }
  const quality: StateToggle = { key: 'supquality', name: '优质卖家', value: true, selected: false }
  const states = asList(data.productState)
  const isStock = ({ key }: StateToggle) => key === 'productstock'
  return [
    ...group('promoteflags', 'flag', '促销'),
    ...group('color', 'attribute__color_id__in', '颜色', 2),
    ...group('pproductgroup', 'pproduct__group_id__in', '商品分组'),
    ...group('length', 'attribute__length_id__in', '枝长', 2),
    ...group('norm', 'attribute__norm_id__in', '规格', 2),
    ...group('maturity', 'attribute__maturity_id__in', '成熟度', 2),
    {
      type: 'productState',
      datas: [
        ...(offer.quality ? [quality] : []),
        ...states.filter((each) => !isStock(each)),
        ...(offer.stock ? states.filter(isStock) : []),
      ],
    },
    ...(offer.brands ? group('ppbrand', 'pproduct__brand_id__in', '品牌', 1) : []),
  ]
}
