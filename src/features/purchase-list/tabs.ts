import { MAIN_STATION } from '@/services/config/records'
import type { StationTab } from '@/types/purchase-list/cart'
import type { StationId } from './station'

export const isSame = (a: unknown, b: unknown): boolean => String(a ?? '') === String(b ?? '')

export const isMainStation = (whid: StationId): boolean => isSame(whid, MAIN_STATION)

/** Who may buy at one sub-station only sees that one, and the main one last. */
export function tabsFor(tabs: StationTab[], locked: StationId | undefined): StationTab[] {
  if (!locked) return tabs
  return [...new Set([String(locked), String(MAIN_STATION)])].flatMap((id) => tabs.find(({ wh }) => isSame(wh.id, id)) ?? [])
}
