import { bulkTiers, freeFillTiers } from '@/features/product/tiers'
import { asList } from '@/services/format/list'
import { subtractMoney } from '@/services/format/money'
import { $parseInt } from '@/services/format/number'
import { $checkNum } from '@/services/format/validate'
import type { Product } from '@/types/product/product'
import type { DemandItem } from '@/types/sourcing/demand'
import type { ItemForm } from '@/types/sourcing/demand.api'

const hasCount = ({ quantity }: Product) => (quantity ?? '') !== ''

/** The count that is picked of a seller's product after a step, or after a tap on its stock. */
export function quantityAction(product: Product, action: 'add' | 'sub' | 'all'): number | '' {
  const { stock, maxquantity = 0 } = product
  const least = product.minquantity || 1
  const count = $parseInt(product.quantity)
  if (action === 'all') return stock
  if (!hasCount(product)) return Math.min(least, stock)
  if (action === 'sub') return count > least ? count - 1 : ''
  return Math.min(maxquantity <= 0 || count < maxquantity ? count + 1 : count, stock)
}

export function tierMessage(product: Product): string {
  const lines = [
    ...bulkTiers(product).map(({ quantity, reduce }) => `满${quantity}单价${priceText(subtractMoney(product.price, reduce))}元`),
    ...freeFillTiers(product).map(({ quantity, freequantity }) => `满${quantity}送${freequantity}扎`),
  ]
  return lines.map((line) => `${line} \n`).join('')
}

/** One decimal, or both where the price has cents. */
const priceText = (price: number) => price.toFixed(2).replace(/0$/, '')

export const pickDetail = (listed: Product[]) => listed.filter(hasCount).map(({ id, quantity }) => ({ quantity: quantity!, pid: id }))

/** What is still to be picked for a line that may have been saved already; `before` are its records as they were loaded. */
export function stillToPick(picks: ItemForm['pickdetail'], now: DemandItem['items'], before: DemandItem['items']): ItemForm['pickdetail'] {
  const taken = (records: DemandItem['items'], pid: number) => sumOf(asList(records).filter(({ productid }) => Number(productid) === pid))
  return asList(picks)
    .map(({ pid, quantity }) => ({ pid, quantity: $parseInt(quantity) - taken(now, pid) + taken(before, pid) }))
    .filter(({ quantity }) => quantity > 0)
}

const sumOf = (picks: { quantity: unknown }[]) => picks.reduce((sum, { quantity }) => sum + $parseInt(quantity), 0)

/** The total that a line is saved with: never less than what is picked and what awaits its stock-in. Else why there is none. */
export function demandTotal(typed: string, listed: Product[], line: Pick<DemandItem, 'surtostock' | 'pickrecord'>): number | string {
  const picked = sumOf(pickDetail(listed))
  if (typed === '' && !picked) return '请输入数量'
  if (typed !== '' && !$checkNum(typed)) return '数量不正确'
  const total = Math.max(Number(typed), picked)
  if (!total) return ZERO_TOTAL
  const earlier = sumOf(asList(line.pickrecord).filter(({ pid }) => listed.some(({ id }) => Number(id) === $parseInt(pid))))
  return Math.max(total, $parseInt(line.surtostock) + earlier + picked)
}

export const ZERO_TOTAL = '输入数量必须大于0'
