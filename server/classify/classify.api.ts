/*
 * Serves the list of categories and the varieties within one of them. varietiesOf first picks the
 * matching products, then listed folds those of each variety into one entry with its price range,
 * stock and sales. Filtering by colour and paging come last, so the colours on offer are those of
 * the whole category and don't shrink with the choice.
 */
import type { ListedVariety } from '../../src/types/classify/classify.api'
import type { Product } from '../../src/types/product/product'
import type { Device } from '../core/devices'
import { paged, type Context, handle } from '../core/handlers'
import { warehouses } from '../product/catalogue/sellers'
import { classifies, varieties, type Variety } from '../product/catalogue/varieties'
import { priceFor, products } from '../product/products'

/**
 * Categories that are no classify id. They test single products, so an entry sums up just the
 * matching products of its variety.
 */
const SPECIAL: Record<string, (product: Product) => boolean> = {
  promote: (product) => !!product.productbrands?.includes('促销商品'),
  pinpai: (product) => !!product.brand,
  xinpin: ({ id }) => id % 10 === 4,
}

const GROUPS = ['单头', '多头']

/** A variety with what is on sale of it; nothing when all of it is sold. */
function listed(variety: Variety, goods: Product[], { account }: Device): ListedVariety[] {
  const own = goods.filter(({ pproduct_id, stock }) => pproduct_id === variety.id && stock > 0)
  // The empty array makes flatMap in varietiesOf skip the variety, and it also keeps Math.min and
  // Math.max below from running on no prices.
  if (!own.length) return []
  const prices = own.map((product) => priceFor(account, product))
  // Varieties whose id divides by 5 stay without a group. For the others the parity chooses:
  // variety 7 in category 3 gets group id 31 and the prefix 多头.
  const group =
    variety.id % 5 === 0
      ? null
      : {
          id: variety.classify * 10 + (variety.id % 2),
          value: `${GROUPS[variety.id % 2]}${classifies.find(({ id }) => id === variety.classify)?.name}`,
        }
  return [
    {
      id: variety.id,
      name: variety.name,
      images: own[0]!.images,
      priceranges: { min: Math.min(...prices), max: Math.max(...prices) },
      stocks: own.reduce((sum, { stock }) => sum + stock, 0),
      totalsales: own.reduce((sum, { totalsales }) => sum + (totalsales ?? 0), 0),
      group,
    },
  ]
}

function varietiesOf(classify: string, { device }: Context): { variety: Variety; entry: ListedVariety }[] {
  // A key outside SPECIAL is compared with the product's classifyid as a string.
  const wanted = SPECIAL[classify] ?? (({ classifyid }: Product) => String(classifyid) === classify)
  const goods = [...products(device).values()].filter(wanted)
  return varieties.flatMap((variety) => listed(variety, goods, device).map((entry) => ({ variety, entry })))
}

/** The catalogue by category. */
handle({
  'mall/getClassifyData': ({ needotherclassify }) => ({
    warehouses,
    classifies: [
      ...classifies,
      ...(needotherclassify
        ? [
            { id: 'promote', name: '促销' },
            { id: 'pinpai', name: '品牌' },
            { id: 'xinpin', name: '新品' },
          ]
        : []),
    ],
  }),
  'mall/getMallClassify': (request, context) => {
    const all = varietiesOf(request.q__classify_id, context)
    // A colour's id is the place, counted from 1, of the first variety with that colour in the
    // full list, so it is the same whichever category is asked for.
    const colors = [...new Set(all.map(({ variety }) => variety.colour))].map((value) => ({
      id: varieties.findIndex(({ colour }) => colour === value) + 1,
      value,
    }))
    // A missing or unknown colorid matches no colour, and the list then stays unfiltered.
    const wanted = colors.find(({ id }) => id === Number(request.colorid))
    const entries = all.filter(({ variety }) => !wanted || variety.colour === wanted.value).map(({ entry }) => entry)
    return { ...paged(entries, request), colors }
  },
})
