import { $encodeData } from '@/services/format/encode'
import type { DashboardFigure, OrderDashboard, UserDashboard, ZoneFilter } from '@/types/zone/office.api'

/** What the page asks of a block: to load, and what it can be filtered by. */
export interface DashboardBlock extends Pick<OrderDashboard, 'rules'>, Pick<UserDashboard, 'areaids'> {
  initData(): Promise<unknown>
}

export const hasFilter = ({ datekey, startDate, endDate, areas }: ZoneFilter): boolean =>
  !!(datekey || startDate || endDate || areas?.length)

/** The page that a figure opens, told what the figure and the block's filter select. */
export function linkOf({ turl, param, text, title }: DashboardFigure, filter: ZoneFilter): string {
  return `${turl}${turl!.includes('?') ? '&' : '?'}enparam=${$encodeData({ ...param, title: text ?? title, ...filter })}`
}

/** A figure of users, from the reply's entry under its key. */
export function userFigure(text: string, key: string, statis: UserDashboard['statis']): DashboardFigure {
  const entry = statis?.[key]
  return entry && typeof entry === 'object'
    ? { text, value: entry.value ?? 0, turl: entry.url?.turl, param: entry.url?.param }
    : { text, value: entry || 0 }
}
