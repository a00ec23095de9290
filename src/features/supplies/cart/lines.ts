import { asList } from '@/services/format/list'
import { addMoney, multiplyMoney } from '@/services/format/money'
import { $parseInt } from '@/services/format/number'
import { ON_SALE, type ShopCartGroup, type ShopCartItem } from '@/types/supplies/cart.api'

export interface Line extends ShopCartItem {
  selected: boolean
  disabled: boolean
  /** what stands in the field until it is saved */
  typed?: string
}

export interface Group extends ShopCartGroup {
  disabled: boolean
  items: Line[]
}

export const isOpen = ({ status }: ShopCartGroup): boolean => !Number(status)
export const isSoldOut = ({ product, skudata }: ShopCartItem): boolean => product.stock <= 0 || (!!skudata && skudata.stock <= 0)

/** What was ticked, and what was not, of the lines that could be. */
export type Ticks = Map<number, boolean>

/** Marks all that can be bought, but for what the buyer has left out before. The rest is locked, except for deleting it. */
export function marked(groups: ShopCartGroup[], isEdit: boolean, ticks: Ticks = new Map()): Group[] {
  return groups.map((group) => ({
    ...group,
    disabled: !isEdit && !isOpen(group),
    items: asList(group.items).map((line) => {
      const isOffered = isOpen(group) && Number(line.product.status) === ON_SALE && !isSoldOut(line)
      const disabled = !isEdit && !isOffered
      return { ...line, selected: !disabled && (ticks.get(line.id) ?? isOffered), disabled }
    }),
  }))
}

export const selectableOf = ({ items }: Group): Line[] => items.filter(({ disabled }) => !disabled)
export const ticksOf = (groups: Group[]): Ticks => new Map(groups.flatMap(selectableOf).map(({ id, selected }) => [id, selected]))
export const selectedOf = (group: Group): Line[] => selectableOf(group).filter(({ selected }) => selected)
export const isSelected = (group: Group): boolean => !group.disabled && selectableOf(group).every(({ selected }) => selected)

/** The pieces that the line's field shows. */
export const piecesOf = ({ typed, quantity }: Line): number => Math.max(0, $parseInt(typed ?? quantity))
export const moneyOf = (lines: Line[]): number => addMoney(...lines.map((line) => multiplyMoney(line.price, piecesOf(line))))

const leastOf = ({ product }: Line) => Math.max(1, $parseInt(product.minquantity))

export const isBelowLeast = (line: Line): boolean => piecesOf(line) < leastOf(line)

function limitOf({ product }: Line, stock: number): [limit: number, why: string] {
  const [most, left] = [$parseInt(product.maxquantity), $parseInt(stock)]
  return most && left > most ? [most, `此商品限购${most}件`] : [left, '库存不足']
}

/** Why a line cannot take one piece more, or one less. */
export function stepRefusal(line: Line, key: 'add' | 'sub'): string | undefined {
  if (key === 'sub') return piecesOf(line) <= leastOf(line) ? '不能再减少了' : undefined
  const [limit, why] = limitOf(line, line.skudata?.stock ?? line.product.stock)
  return piecesOf(line) >= limit ? why : undefined
}

/** Where a step leads: from a number that was only just typed, no further than the bounds. */
export function stepped(line: Line, by: number): [quantity: number, why?: string] {
  const wanted = piecesOf(line) + by
  const [quantity, why] = bounded({ ...line, typed: String(wanted) })
  return quantity === wanted ? [wanted] : [Math.max(quantity, leastOf(line)), why]
}

/** A typed quantity within its bounds, and what to say when it has reached one. */
export function bounded(line: Line): [quantity: number, why?: string] {
  const wanted = piecesOf(line)
  if (!wanted || wanted <= $parseInt(line.product.minquantity)) return [leastOf(line), `不能低于起购量${leastOf(line)}件`]
  const [limit, why] = limitOf(line, Number(line.skudata?.stock) || line.product.stock)
  return wanted >= limit ? [limit, why] : [wanted]
}
