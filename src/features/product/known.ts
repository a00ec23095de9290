import { onUserLeft } from '@/services/api/account'
import type { Product } from '@/types/product/product'

let known: Product | undefined
onUserLeft(() => (known = undefined))

/** A list hands on what it knows of the product whose page it opens: the page shows it until the server has answered. */
export const keepKnown = (product: Product): void => void (known = { ...product, quantity: undefined })

export const knownProduct = (id: unknown): Product | undefined => (known && String(known.id) === String(id) ? known : undefined)
