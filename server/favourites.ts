import type { Product } from '../src/types/product'
import { userSlice, type World } from './world'

export interface Favourite {
  model: string
  objid: number
  title: string
  /** ms */
  added: number
}

/** What a user keeps as favourites, newest first. */
export const favourites = userSlice(() => ({ items: [] as Favourite[] }))

export function isFavourite(world: World, model: string, id: number): boolean {
  return !!world.account && favourites(world, world.account).items.some((each) => each.model === model && each.objid === id)
}

/** A product as the user of the device sees it. */
export const seenBy = (world: World, product: Product): Product => ({ ...product, iscollected: isFavourite(world, 'product', product.id) })
