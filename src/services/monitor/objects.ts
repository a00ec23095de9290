/** What an event tells of a product, an order or a flash-sale product. Missing, empty and zero values go as "". */
type Source = Record<string, any>
export type ObjectKind = 'product' | 'order' | 'seckill'

/**
 * Works by truthiness, so `false` is emptied too; flags that must arrive as booleans are added
 * outside this call.
 */
const orEmpty = (fields: Source): Source => Object.fromEntries(Object.entries(fields).map(([key, value]) => [key, value || '']))

function product(source: Source): Source {
  // A missing attribute record or entry gives undefined, which `orEmpty` then turns into an empty
  // text.
  const attribute = (name: string) => source.attribute?.[name]?.value
  return {
    ...orEmpty({
      pproduct_id: source.pproduct_id,
      product_id: source.id,
      product_name: source.name,
      pproduct_name: source.pproduct_name,
      product_color: attribute('color'),
      product_level: attribute('level'),
      product_place: source.place,
      product_length: attribute('length'),
      product_maturity: attribute('maturity'),
      product_totalsales: source.totalsales,
      product_price: source.price,
      product_quantity: source.quantity,
      supplier_name: source.supplier?.name,
    }),
    supplier_id: source.supplier_id,
  }
}

/**
 * Each name is both the key read from the order line and the key sent, so respelling one here
 * changes both sides.
 */
const ORDER_LINE_FIELDS = [
  'product_id',
  'pproduct_id',
  'product_name',
  'pproduct_name',
  'product_color',
  'product_level',
  'product_palce',
  'product_length',
  'product_maturity',
  'supplier_id',
  'supplier_name',
]

function order(source: Source): Source {
  // A product id marks a single line, whose amount is `price`; a whole order reports `sumprice`.
  // With product id 3, price 5 and sum 50, `order_price` is 5. The line fields are added for lines
  // only, and the totals only when `count` is not zero.
  const isLine = !!source.product_id
  return {
    ...orEmpty({
      product_quantity: source.quantity,
      order_weight: source.weight,
      order_price: isLine ? source.price : source.sumprice,
      order_ltype: source.ltype,
      order_receiver: source.receiver,
      order_receiver_phone: source.telphone,
      order_receiver_areaname: source.areanames,
      order_returntype: source.returntype,
      order_freight: source.freight,
      ...(isLine && Object.fromEntries(ORDER_LINE_FIELDS.map((field) => [field, source[field]]))),
      ...(source.count && {
        pproduct_count: source.count,
        order_transfee: source.transfee,
        order_finalprice: source.finalprice,
        order_buyercomm: source.buyercomm,
      }),
    }),
    order_collage: !!source.collage,
    order_remark: !!source.remark,
    is_first_buyer: !!source.is_first_buyer,
  }
}

/**
 * The record's own id is that of the flash sale; the product's id comes from the nested `product`
 * and is sent empty when that is missing.
 */
const seckill = (source: Source): Source =>
  orEmpty({
    seckillproduct_id: source.id,
    product_id: source.product?.id,
    product_name: source.name,
    product_totalsales: source.totalsales,
    product_price: source.price,
    product_quantity: source.quantity,
  })

/**
 * The keys are the accepted kinds; the type makes a new kind in `ObjectKind` require an entry
 * here.
 */
const kinds: Record<ObjectKind, (source: Source) => Source> = { product, order, seckill }

/**
 * Checking own keys keeps inherited names such as `toString` from being called as a kind.
 * Undefined tells `$monitorobjs` to send nothing for the object.
 */
export function describeObject(kind: ObjectKind, source: Source): Source | undefined {
  return Object.hasOwn(kinds, kind) ? kinds[kind](source) : undefined
}
