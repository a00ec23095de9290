/*
 * Answers the wholesale calls: categories, varieties with their colours, and products. Requests
 * are turned into a query for the shared goods search, and the catalogue lists are then cut down
 * to what that search finds. Products pass through one function that adds buyer, phone and stem
 * price before they go out.
 */
import { multiplyMoney } from '../../src/services/format/money'
import type { Product } from '../../src/types/product/product'
import type { StationProduct, StationQuery } from '../../src/types/wholesale/wholesale.api'
import { handle, paged, type Context } from '../core/handlers'
import { found, inUse, sorted } from '../hall/goods-query'
import { phoneOf } from '../product/catalogue/sellers'
import { classifies, varieties } from '../product/catalogue/varieties'
import { productOf } from '../product/products'

const MANAGERS = ['小李', '阿芳', '老周']
const RECOMMENDED = 'rec'

function offered(product: Product): StationProduct {
  const { price, attribute, supplier } = product
  // A norm such as "20枝" gives 20 stems, so a price of 30 becomes 1.5 a stem; any other norm, or
  // none, counts as one.
  const stems = Number(/^(\d+)枝$/.exec(attribute?.norm?.value ?? '')?.[1] ?? 1)
  // The supplier has to be present here. Its id modulo the number of managers picks one, so a
  // supplier keeps the same manager: id 7 gives index 1.
  return {
    ...product,
    pextmanager: `买手${MANAGERS[supplier!.id % MANAGERS.length]}`,
    supphone: phoneOf(supplier!),
    unitprice: multiplyMoney(price, 1 / stems),
    satisfaction: supplier?.satisfaction,
  }
}

function goodsFor({ cid, pproductid, ...rest }: StationQuery, context: Context): Product[] {
  // The recommended category is no real one, so its id must not reach the search; the variety is
  // dropped with it.
  return found(cid === RECOMMENDED ? rest : { ...rest, q__classify_id__in: cid, pproduct__id__in: pproductid }, context)
}

handle({
  'pfm/getClassifies': ({ keyword }, context) => {
    const goods = found({ keyword }, context)
    const stocked = classifies.filter(({ id }) => goods.some(({ classifyid }) => classifyid === id))
    // The recommended entry comes second, or first when nothing is in stock.
    return { classifies: [...stocked.slice(0, 1), { id: RECOMMENDED, name: '推荐' }, ...stocked.slice(1)] }
  },
  'pfm/getPProducts': (request, context) => {
    const goods = request.cid === RECOMMENDED ? [] : goodsFor(request, context)
    const listed = varieties.filter(({ id }) => goods.some(({ pproduct_id }) => pproduct_id === id)).map(({ id, name }) => ({ id, name }))
    // The colour filter is lifted here, or picking one colour would remove the others from the
    // choice.
    return { ...paged(listed, request), colors: inUse(goodsFor({ ...request, attribute__color_id__in: null }, context), 'color') }
  },
  'pfm/getPFMProducts': (request, context) => paged(sorted(goodsFor(request, context)).map(offered), request),
  'pfm/getSameProducts': ({ productid }, context) => ({
    items: found({ pproduct__id__in: productOf(context.device, productid).pproduct_id }, context).map(offered),
  }),
})
