import { addMoney, multiplyMoney } from '../../src/services/format/money'
import { ENDED, NOT_STARTED, RUNNING, SLOTS, type ListedSale, type Slot } from '../../src/types/flash-sales/sale.api'
import { ITEM_TYPES, type CartRow, type Product } from '../../src/types/product/product'
import { now } from '../core/clock'
import { marketSlice, type Device } from '../core/devices'
import { Refusal, timeValue } from '../core/handlers'
import { avatarOf, avatars } from '../core/pictures/avatars'

/** From and until which hour of the day; the first slot begins the evening before, so that one always runs. */
const HOURS: Record<Slot, [number, number]> = { first: [-1, 12], second: [12, 17], third: [17, 23] }
const HOUR = 3_600_000

export function slotTimes(slot: Slot): { start: number; end: number; status: number } {
  const midnight = new Date(now() + HOUR).setHours(0, 0, 0, 0)
  const [start, end] = HOURS[slot].map((hour) => midnight + hour * HOUR) as [number, number]
  return { start, end, status: now() < start ? NOT_STARTED : now() < end ? RUNNING : ENDED }
}

/** The two best grades of each variety are on sale once a day. */
export const slotOf = ({ id, pproduct_id, supplier }: Product): Slot | undefined =>
  id % 10 < 2 && !supplier?.hours ? SLOTS[(pproduct_id + (id % 10)) % SLOTS.length] : undefined

/** bundles and buyers of each sale, by its key */
const bought = marketSlice(() => new Map<string, { quantity: number; count: number }>())

/** Today's sale of a product; nothing for one that has none. */
export function saleOf(device: Device, product: Product): ListedSale | undefined {
  const slot = slotOf(product)
  if (!slot) return
  const { start, end, status } = slotTimes(slot)
  const { id, images, attribute, supplier } = product
  const obj_key = `seckill-${id}-${timeValue(end).date}`
  const before = status === NOT_STARTED ? 0 : 6 + (id % 23)
  const { quantity, count } = bought(device).get(obj_key) ?? { quantity: before, count: Math.ceil(before / 2) }
  const stock = Math.max(0, Math.min(product.stock, 40 - quantity))
  return {
    ...product,
    id: 70_000 + id,
    product: { id },
    obj_key,
    status,
    starttime: timeValue(start),
    endtime: timeValue(end),
    price: multiplyMoney(product.price, 0.7),
    addprice: id % 2 ? 0.5 : 0,
    product_price: product.price,
    nprice: 0,
    stock,
    sales: quantity,
    sellout: !stock,
    maxquantity: 0,
    bulkable: false,
    freefillable: false,
    firstimg: images?.split(';')[0],
    seller: supplier,
    seller_text: supplier?.name,
    seller_img: avatarOf(device.origin, supplier?.id ?? 0),
    attribute_dict: Object.fromEntries(Object.entries(attribute ?? {}).map(([name, { value }]) => [name, value])),
    hotsaleinfo: { quantity, count, icon: avatars(device.origin, count) },
  }
}

/** What a bundle costs in the product's sale, where that runs and has so many left. */
export function salePrice(device: Device, product: Product, quantity: number): number {
  const sale = saleOf(device, product)
  if (sale?.status !== RUNNING) throw new Refusal(sale?.status === NOT_STARTED ? '秒杀未开始' : '秒杀已结束')
  if (quantity > sale.stock) throw new Refusal(`秒杀库存不足，仅剩${sale.stock}扎`)
  return addMoney(sale.price, sale.addprice)
}

const onSale = (rows: CartRow[]) => rows.filter(({ itemtype }) => itemtype === ITEM_TYPES.seckill)

/** A sale may have ended, or sold out, since its row came onto the list. */
export function checkSales(device: Device, rows: CartRow[]): void {
  for (const { product, quantity } of onSale(rows)) salePrice(device, product, quantity)
}

/** Takes the rows of an order off their sales. */
export function countSales(device: Device, rows: CartRow[]): void {
  for (const { product, quantity } of onSale(rows)) {
    const { obj_key, sales, hotsaleinfo } = saleOf(device, product)!
    bought(device).set(obj_key!, { quantity: sales! + quantity, count: hotsaleinfo!.count! + 1 })
  }
}
