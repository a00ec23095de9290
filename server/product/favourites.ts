import type { Product } from '../../src/types/product/product'
import { userSlice, type Device } from '../core/devices'

export interface Favourite {
  model: string
  objid: number
  title: string
  /** ms */
  added: number
}

/** What a user keeps as favourites, newest first. */
export const favourites = userSlice(() => ({ items: [] as Favourite[] }))

export function isFavourite(device: Device, model: string, id: number): boolean {
  return !!device.account && favourites(device, device.account).items.some((each) => each.model === model && each.objid === id)
}

/** A product as the user of the device sees it. */
export const seenBy = (device: Device, product: Product): Product => ({
  ...product,
  iscollected: isFavourite(device, 'product', product.id),
})
