/*
 * Lets a list row change how much of a product is on the purchase list. Taps and typing change
 * `shown` at once and restart a timer; when it runs out, `flush` appends a send to the promise
 * chain `requests`, so that writes never overlap. Typed text is also checked against the limits
 * before it is sent. `usePickedQuantities` keeps one such object per product id and connects them
 * all to the page's life and to news about purchase list lines.
 */
import { onScopeDispose, reactive } from 'vue'
import { onHide, onShow } from '@/runtime/pages'
import { useFirstActions, type FirstActions } from '@/services/actions/first-actions'
import { noteCartWrite } from '@/services/api/cart-writes'
import { $toast } from '@/services/dialogs/dialogs'
import { $parseInt } from '@/services/format/number'
import type { Product } from '@/types/product/product'
import { leastQuantity, quantityLimit } from '../bounds'
import { cartAddRequest, itemTypeName, showCartCount } from '../cart'
import { followLines, ListedQuantity } from '../listed-quantity'

const SENT_AFTER = 700
const CHECKED_AFTER = 500

/**
 * The quantity of one product that a row of the list shows. Quick changes go to the purchase list in one request,
 * one request after the other.
 */
export class PickedQuantity extends ListedQuantity {
  focused = false
  private waiting: Product | undefined
  private sendTimer: ReturnType<typeof setTimeout> | undefined
  private checkTimer: ReturnType<typeof setTimeout> | undefined
  private requests: Promise<void> = Promise.resolve()

  constructor(private readonly actions: FirstActions) {
    super()
  }

  /**
   * From zero the first step goes straight to the least quantity, for example 0 to 10 and then 11.
   * At the limit the number stays and a message tells why.
   */
  add(product: Product): void {
    if (!this.hasStock(product)) return
    const { most, message } = quantityLimit(product)
    const now = $parseInt(this.shown)
    if (!now) this.shown = leastQuantity(product)
    else if (now < most) this.shown = now + 1
    else void $toast(message)
    this.sendSoon(product)
  }

  /**
   * One step below the least quantity is zero: with a least of 10, 11 becomes 10 and 10 becomes 0.
   */
  subtract(product: Product): void {
    if (!this.hasStock(product)) return
    const least = leastQuantity(product)
    const now = $parseInt(this.shown)
    if (now === least) this.shown = 0
    else if (now > least) this.shown = now - 1
    this.sendSoon(product)
  }

  type(product: Product, text: string): void {
    if (!this.hasStock(product)) return
    this.shown = text
    clearTimeout(this.checkTimer)
    // Runs 200 ms before the send, so a number out of range is corrected on screen first. It waits
    // for a pause in typing, since each keystroke restarts it.
    this.checkTimer = setTimeout(() => this.isOnItsWay() || this.checkTyped(product), CHECKED_AFTER)
    this.sendSoon(product, true)
  }

  focus(focused: boolean): void {
    // Must be read before `focused` changes, because `isOnItsWay` is false as soon as the field is
    // left.
    const isDue = this.isOnItsWay()
    this.focused = focused
    if (isDue && !focused) this.flush()
  }

  /** Sends now what would be sent in a moment. */
  flush(): void {
    const product = this.waiting
    if (!product) return
    clearTimeout(this.sendTimer)
    // Clearing this makes a second `flush` do nothing, so hiding the page and then disposing of
    // the list sends a change once.
    this.waiting = undefined
    // A timer that is still set means that the text was not checked yet: either the flush came
    // early, or the field was empty and focused when the check was due.
    if (this.checkTimer) this.checkTyped(product)
    this.requests = noteCartWrite(this.requests.then(() => this.send(product)))
  }

  /** An emptied field is on its way to another number, and means nothing before it is left. */
  private isOnItsWay(): boolean {
    return this.focused && this.isTyped && this.shown === ''
  }

  private hasStock(product: Product): boolean {
    if ($parseInt(product.stock) > 0) return true
    void $toast('库存不足')
    return false
  }

  private checkTyped(product: Product): void {
    clearTimeout(this.checkTimer)
    this.checkTimer = undefined
    const { most, message } = quantityLimit(product)
    const typed = $parseInt(this.shown)
    if (typed > most) void $toast(message)
    // With a limit of 60, 999 becomes 60. A negative number becomes the least quantity, while one
    // between zero and the least is kept as typed.
    this.shown = typed < 0 ? leastQuantity(product) : Math.min(typed, most)
  }

  private sendSoon(product: Product, isTyped?: boolean): void {
    this.noteChange(isTyped)
    this.waiting = product
    clearTimeout(this.sendTimer)
    // If the field is focused and empty, `waiting` stays set, so that `focus(false)` can still
    // send it.
    this.sendTimer = setTimeout(() => this.isOnItsWay() || this.flush(), SENT_AFTER)
  }

  private send(product: Product): Promise<void> {
    // `wanted` is spread last, so its fields win over those set here.
    return this.save(leastQuantity(product), async (wanted) => {
      const reply = await this.actions.$callapi(
        'user/addShopCart',
        cartAddRequest(product, {
          price: product.price,
          itemtype: itemTypeName(product.itemtype),
          productsource: product.productsource ?? '',
          ...wanted,
        }),
      )
      showCartCount(reply?.data?.cartinfo?.count)
      return reply
    })
  }
}

/** The quantities of a list, by product. What is still to be sent goes out before the page or the list does. */
export function usePickedQuantities(): (product: Product) => PickedQuantity {
  const actions = useFirstActions()
  const quantities = new Map<number, PickedQuantity>()
  const flushAll = () => quantities.forEach((each) => each.flush())
  onShow(() => quantities.forEach((each) => each.forget()))
  followLines((lines) => quantities.forEach((each) => each.hear(lines)))
  onHide(flushAll)
  onScopeDispose(flushAll)
  return ({ id }) => {
    // The map holds the reactive object itself, so changes made later by timers and answers also
    // reach the template. Asking again for the same id returns the same object with its unsent
    // changes.
    if (!quantities.has(id)) quantities.set(id, reactive(new PickedQuantity(actions)) as PickedQuantity)
    return quantities.get(id)!
  }
}
