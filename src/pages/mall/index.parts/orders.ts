/** A way to order the list: the first press sends the first key, the second one turns it round, the third ends it. */
export interface OrderRow {
  label: string
  turns: [first: string, second: string]
}

const HIGH_FIRST = '高到低'
const LOW_FIRST = '低到高'

export const ORDERS: OrderRow[] = [
  { label: '满意度由高到低', turns: ['supplier__afterrate', '-supplier__afterrate'] },
  { label: '库存由高到低', turns: ['-stock', 'stock'] },
  { label: '价格由低到高', turns: ['price', '-price'] },
  { label: '销量由高到低', turns: ['-sales', 'sales'] },
]

export const nextOrder = ({ turns }: OrderRow, orderby: string): string => [...turns, ''][turns.indexOf(orderby) + 1]!

export const rowOf = (orderby: string): OrderRow | undefined => ORDERS.find(({ turns }) => turns.includes(orderby))

/** The row's label as the list runs now, or as the first press would make it run. */
export function orderLabel({ label, turns }: OrderRow, orderby: string): string {
  if (orderby !== turns[1]) return label
  return label.endsWith(HIGH_FIRST) ? label.replace(HIGH_FIRST, LOW_FIRST) : label.replace(LOW_FIRST, HIGH_FIRST)
}

export const orderName = (orderby: string): string => rowOf(orderby)?.label.split('由')[0] ?? ''

export function isLowFirst(orderby: string): boolean {
  const row = rowOf(orderby)
  return !!row && orderLabel(row, orderby).endsWith(LOW_FIRST)
}
