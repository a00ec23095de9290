import { reactive } from 'vue'
import { onUserLeft, ownKey } from '@/services/api/account'
import { $getStorage, $setStorage } from '@/services/device/storage'
import type { DropShip } from '@/types/confirm/delivery'

const KEYS = ['sendthirdpeople', 'sendthirdphone', 'sendthirdaddress', 'sendthirdtype'] as const

/**
 * Who gets the goods, as typed beside the logistics rules and used where the order is placed. The way in which they
 * get them is chosen anew for each order.
 */
export const dropShip = reactive<DropShip>({})
onUserLeft(() => KEYS.forEach((key) => delete dropShip[key]))

/** Fills in who got the goods last time. */
export function recallDropShip(): void {
  const [people, phone, address] = KEYS.map((key) => $getStorage<string>(ownKey(key)) || '')
  Object.assign(dropShip, { sendthirdpeople: people, sendthirdphone: phone, sendthirdaddress: address, sendthirdtype: '' })
}

export function storeDropShip(): void {
  for (const key of KEYS) $setStorage(ownKey(key), dropShip[key] ?? '')
}
