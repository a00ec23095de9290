/*
 * Works out which tabs a user is offered, and tells from a tab's id alone whether it holds
 * supplies or depends on the user. The fixed tabs stand beside the stations in one list, so their
 * ids share one space with the stations' ids.
 */
import { MAIN_STATION } from '@/services/config/records'
import type { User } from '@/types/account/user'

export interface PickerTab {
  id: number | string
  name: string
}

const OWN = { id: 'supply', name: '本店商品' }
const BOUGHT = { id: 'bought', name: '最近购买' }
const SUPPLIES = { id: 'shop', name: '资材商品' }
const OWN_SUPPLIES = { id: 'shopply', name: '我的资材' }
const RESERVATION = { id: MAIN_STATION, name: '预定站' }

export const isSupplies = (tab: string): boolean => tab === SUPPLIES.id || tab === OWN_SUPPLIES.id

/** Tabs whose products depend on who asks. */
export const isPersonal = (tab: string): boolean => tab === OWN.id || tab === BOUGHT.id

/** Where a user may choose from; ticking offers more than counting does. */
export function tabsFor(user: Pick<User, 'id' | 'lockwhid' | 'shopseller'>, stations: PickerTab[], ticks: boolean): PickerTab[] {
  if (!user.id) return ticks ? [...stations, SUPPLIES] : stations
  const { lockwhid } = user
  // A locked user gets his own station and the reservation one, whatever stations holds. If he is
  // locked to the reservation station, it is listed once.
  if (lockwhid?.id) return [lockwhid, ...(Number(lockwhid.id) === RESERVATION.id ? [] : [RESERVATION]), ...(ticks ? [OWN, BOUGHT] : [])]
  return ticks ? [...stations, OWN, BOUGHT, SUPPLIES, ...(user.shopseller ? [OWN_SUPPLIES] : [])] : [OWN, ...stations]
}
