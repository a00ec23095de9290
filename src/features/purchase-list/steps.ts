import { leastQuantity, quantityLimit } from '@/features/product/bounds'
import { $parseInt } from '@/services/format/number'
import type { Product } from '@/types/product/product'

export interface StepBounds extends Pick<Product, 'stock' | 'minquantity' | 'maxquantity'> {
  /** below the least quantity comes none */
  canZero: boolean
}

/** The quantity after a step, and what to say where the step was cut or refused. */
export type Step = [quantity: number, message?: string]

export function stepUp(quantity: number, bounds: StepBounds): Step {
  const { most, message } = quantityLimit(bounds)
  if (!quantity) return [leastQuantity(bounds)]
  return quantity < most ? [quantity + 1] : [quantity, message]
}

export function stepDown(quantity: number, bounds: StepBounds): Step {
  const least = leastQuantity(bounds)
  if (quantity === least) return bounds.canZero ? [0] : [quantity, '不能再减少了']
  return [quantity > least ? quantity - 1 : quantity]
}

/** What becomes of a typed text. Less than the least quantity stays: the server decides about that. */
export function corrected(text: unknown, bounds: StepBounds): Step {
  const { most, message } = quantityLimit(bounds)
  const typed = $parseInt(text)
  if (typed > most) return [most, message]
  return [typed > 0 ? typed : typed === 0 && bounds.canZero ? 0 : leastQuantity(bounds)]
}
