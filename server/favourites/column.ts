/*
 * Keeps the products of a trader's column as places, each with a recid apart from the product id.
 */
import type { Account } from '../core/accounts'
import { userSlice, type Device } from '../core/devices'
import { firstGoods } from '../product/products'

interface Place {
  recid: number
  pid: number
  ordering: string
}

/** The products that a trader keeps in the own column. */
export const columnOf = userSlice(({ user }, device) => {
  // Takes the second, sixth, tenth product and so on, twelve at most.
  const first = user.reccolumnuser
    ? firstGoods(device)
        .filter((_product, at) => at % 4 === 1)
        .slice(0, 12)
    : []
  return { places: first.map(({ id }, at): Place => ({ recid: at + 1, pid: id, ordering: String(at + 1) })), lastId: first.length }
})

export function addToColumn(device: Device, account: Account, pid: number): void {
  const column = columnOf(device, account)
  // A product already there stays untouched. lastId only grows, so a removed place's recid is not
  // given out again.
  if (!column.places.some((place) => place.pid === pid)) column.places.push({ recid: ++column.lastId, pid, ordering: '' })
}
