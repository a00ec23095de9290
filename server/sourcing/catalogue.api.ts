/*
 * Answers requests for browsing varieties and the goods that sellers have of them. A tab first
 * selects varieties through varietiesOf, fits then narrows them by keyword, colour and stock, and
 * what remains goes out as paged variety views or as products. The trans and pre product lists
 * share one function, so a change to it reaches both.
 */
import type { PageRequest } from '../../src/types/contract'
import { FREQUENT_TAB, RECOMMENDED_TAB, type VarietyFilter } from '../../src/types/sourcing/catalogue.api'
import type { Device } from '../core/devices'
import { handle, paged, signedIn, type Context } from '../core/handlers'
import { word } from '../product/catalogue/dictionary'
import { classifies, varieties, type Variety } from '../product/catalogue/varieties'
import { attributesOf, hasAttributes, pictureOf, stockOf, varietyOf, varietyView } from './catalogue'
import { ordersFor } from './orders'

/** The varieties of a tab; the frequent ones are those that the user has ordered. */
function varietiesOf(context: Context, tab: unknown): Variety[] {
  // A tab that is missing, zero, negative or not a number selects every variety. The negated
  // comparison is what lets NaN through; "<= 0" would not.
  if (Number(tab) !== FREQUENT_TAB) return varieties.filter(({ classify }) => !(Number(tab) > 0) || classify === Number(tab))
  const lines = ordersFor(context.device, signedIn(context)).flatMap((order) => order.lines)
  // Compares objects, not ids, so an order line must hold the very entry of varieties, as
  // varietyOf returns it.
  return varieties.filter((variety) => lines.some((line) => line.variety === variety))
}

/**
 * The keyword is sought in the variety's name followed by its class name, so typing a class name
 * finds the whole class. A caller that passes undefined as keyword falls back to the request's
 * name filter.
 */
const fits = (device: Device, variety: Variety, filter: VarietyFilter, keyword = filter.q__name__icontains__or__keyword__icontains) =>
  `${variety.name} ${classifies.find(({ id }) => id === variety.classify)?.name}`.includes(keyword ?? '') &&
  (!filter.colorid || word('color', variety.colour).id === Number(filter.colorid)) &&
  (!filter.onlystock || stockOf(device, variety.id).length > 0)

function listVarieties(request: PageRequest & VarietyFilter, context: Context) {
  const found = varietiesOf(context, request.q__classify_id).filter((variety) => fits(context.device, variety, request))
  return paged(
    found.map((variety) => varietyView(context.device, variety)),
    request,
  )
}

handle({
  'trans/getClassifys': () => classifies,
  'pre/getClassifys': ({ reckey }) => [...(reckey === 'warehouse' ? [{ id: RECOMMENDED_TAB, name: '推荐' }] : []), ...classifies],
  'trans/getPProductList': listVarieties,
  'pre/getPProductList': listVarieties,
  'mall/getPProduct': ({ ppid }, { device }) => varietyView(device, varietyOf(ppid)),
  'trans/getClassifyColors': ({ cid }, context) =>
    [...new Set(varietiesOf(context, cid).map(({ colour }) => colour))].map((colour) => word('color', colour)),
  'pre/getRecommendClassifys': (request, { device }) =>
    classifies.filter(({ id }) => varieties.some((variety) => variety.classify === id && fits(device, variety, request))),
  'pre/getRecommendProductList': (request, context) => {
    const keyword = request.q__product__name__icontains__or__product__pproduct__keyword__icontains
    // Takes at most three goods of each variety before paging, so one well-stocked variety cannot
    // fill the pages.
    const goods = varietiesOf(context, request.q__product__pproduct__classify_id)
      .filter((variety) => fits(context.device, variety, request, keyword))
      .flatMap(({ id }) => stockOf(context.device, id).slice(0, 3))
    return paged(goods, request)
  },
  'trans/getProducts': ({ pid, attr, colorid }, context) => {
    signedIn(context)
    const variety = varietyOf(pid)
    // Without attr the colour alone narrows the goods; if that is missing too, nothing is filtered
    // out.
    const goods = stockOf(context.device, pid).filter((product) => hasAttributes(product, attributesOf(attr ?? { color_id: colorid })))
    if (attr) return goods
    // Groups by the colours found in the goods themselves, so no group is empty and the price
    // range is always finite: prices 12, 15 and 9 give 9 to 15. Goods without a colour share one
    // group.
    return [...new Set(goods.map(({ attribute }) => attribute?.color?.value))].map((ctext) => {
      const items = goods.filter(({ attribute }) => attribute?.color?.value === ctext)
      const prices = items.map(({ price }) => price)
      return {
        image: pictureOf(variety, context.origin),
        ctext,
        priceranges: { min: Math.min(...prices), max: Math.max(...prices) },
        items,
      }
    })
  },
})
