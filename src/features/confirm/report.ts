/*
 * Sends two monitoring events for a paid order: one for the order as a whole, then one with a line
 * for each checked product. The order's object is built first and lends some of its fields to the
 * product lines. The products are read from what is stored as checked, so this has to run before
 * that is cleared.
 */
import { formatMoney } from '@/services/format/money'
import { $monitorobjs } from '@/services/monitor'
import { checkedProducts, entries } from './checked-products'
import type { Confirmation } from './confirmation'

/** What an event calls a field, and the list that it comes from. */
const LINE_FIELDS: Record<string, string> = {
  product_id: 'product_ids',
  pproduct_id: 'pproduct_ids',
  pproduct_name: 'pproduct_names',
  product_name: 'product_names',

  product_color: 'product_colors',
  product_level: 'product_levels',
  product_palce: 'product_places',
  product_length: 'product_lengths',
  product_maturity: 'product_maturitys',
  price: 'product_prices',
  weight: 'products_weights',
  quantity: 'product_quantitys',
  supplier_id: 'supplier_ids',
  supplier_name: 'supplier_names',
}

/** Reports a paid order and its products. */
export function reportOrder({ channel, data, chosen, address }: Confirmation): void {
  // The fields after the spread win over those of the same name in data. The freight is the rule's
  // whole fee, packing and warming included.
  const order = {
    ...data,
    collage: chosen.isConsolidated,
    freight: formatMoney(chosen.rule?.transfee),
    ltype: chosen.rule?.typename,
    receiver: address?.receiver,
    telphone: address?.telphone,
    areanames: address?.areanames,
    returntype: chosen.returntype,
    ...(channel.isStation && { newsellerrate: true }),
  }
  $monitorobjs({ event: 'submitOrder', content: '提交订单', name: 'confirmacart' }, order, 'order')

  // Without checked products the order event has already gone out; just the detail event is left
  // out.
  const products = checkedProducts()
  if (!products) return
  const { collage, receiver, telphone, areanames, is_first_buyer, sumprice, ltype, returntype, freight } = order
  const lines = entries(products.product_ids).map((_, at) => ({
    ...Object.fromEntries(Object.entries(LINE_FIELDS).map(([field, list]) => [field, entries(products[list])[at]])),
    collage,
    receiver,
    telphone,
    areanames,
    is_first_buyer,
    sumprice,
    ltype,
    returntype,
    freight,
  }))
  $monitorobjs({ event: 'submitOrderDetail', content: '提交订单详情', name: 'confirmacart' }, lines, 'order')
}
