import { createUnderWay } from '@/runtime/under-way'
import type { ApiName } from '@/types/contract'

/** The calls that change what stands on a purchase list, or in the cart of supplies. */
const CALLS = new Set<string>([
  'user/addShopCart',
  'user/addShopCarts',
  'user/addToCarts',
  'user/delShopCart',
  'mall/setCartprice',
  'shop/addShopCart',
  'shop/addShopCarts',
  'shop/delShopCart',
  'shop/createOrderByShopCarts',
] satisfies ApiName[])

const writes = createUnderWay()

export const changesCart = (name: string): boolean => CALLS.has(name)

/** Notes what is on its way to a list. Every call notes itself; a stepper notes its number before it sends it. */
export const noteCartWrite = writes.note

/** What reads or submits a list waits for this: then the server knows all that has been put on it. */
export const cartWritesDone = writes.done
