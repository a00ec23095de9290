import type { ListedVariety } from '@/types/classify/classify.api'

/** 0 off, 1 descending, 2 ascending; at most one is on */
export interface FilterState {
  sales: 0 | 1 | 2
  stock: 0 | 1 | 2
}

const NO_GROUP = '其他'

/** Varieties by group, in the order in which the groups occur. */
export function grouped(varieties: ListedVariety[]): [name: string, varieties: ListedVariety[]][] {
  const groups = new Map<string, ListedVariety[]>()
  for (const variety of varieties) {
    const name = variety.group?.value || NO_GROUP
    groups.set(name, [...(groups.get(name) ?? []), variety])
  }
  return [...groups]
}

export function sorted(varieties: ListedVariety[], { sales, stock }: FilterState): ListedVariety[] {
  const order = sales || stock
  if (!order) return varieties
  const valueOf = (variety: ListedVariety) => Number(sales ? variety.totalsales : variety.stocks) || 0
  return [...varieties].sort((a, b) => (order === 1 ? valueOf(b) - valueOf(a) : valueOf(a) - valueOf(b)))
}

/** The state after a tap on "销量", "库存" or "重置". */
export function nextState(state: FilterState, action: keyof FilterState | 'reset'): FilterState {
  const off: FilterState = { sales: 0, stock: 0 }
  return action === 'reset' ? off : { ...off, [action]: (state[action] + 1) % 3 }
}
