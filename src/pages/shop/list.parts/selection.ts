import type { MallShopQuery } from '@/types/supplies/mall.api'

/** What the filter panel has chosen: the typed prices, a request key under each service's label, the values under each group's name. */
export type Selection = Record<string, string | string[]>

export const SERVICES = { 仅看可购: 'canbuy', 包邮: 'freighttype', 不包邮: 'freighttype', 已收藏: 'iscollection' }

export const isEmpty = (selection: Selection): boolean => !Object.keys(selection).length

export function filterQuery(selection: Selection): MallShopQuery {
  const has = (label: keyof typeof SERVICES) => label in selection
  const price = (key: string) => (selection[key] && Number.isFinite(Number(selection[key])) ? Number(selection[key]) : undefined)
  const lists = Object.values(selection).filter((value) => Array.isArray(value))
  return {
    q__price__gte: price('minPrice'),
    q__price__lte: price('maxPrice'),
    ...(has('仅看可购') && { canbuy: true }),
    ...(has('已收藏') && { iscollection: true }),
    ...(lists.length > 0 && { filters: JSON.stringify(lists.flat()) }),
    ...(has('包邮') !== has('不包邮') && { freighttype: has('包邮') }),
  }
}
