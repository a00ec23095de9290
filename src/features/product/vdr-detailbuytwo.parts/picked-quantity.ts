import { onScopeDispose, reactive } from 'vue'
import { onHide, onShow } from '@/runtime/pages'
import { useFirstActions, type FirstActions } from '@/services/actions/first-actions'
import { noteCartWrite } from '@/services/api/cart-writes'
import { onActElsewhere } from '@/services/changes/changes'
import { $toast } from '@/services/dialogs/dialogs'
import { $parseInt } from '@/services/format/number'
import type { Product } from '@/types/product/product'
import { leastQuantity, quantityLimit } from '../bounds'
import { cartAddRequest, itemTypeName, showCartCount } from '../cart'

const SENT_AFTER = 700
const CHECKED_AFTER = 500

/**
 * The quantity of one product that a row of the list shows. Quick changes go to the purchase list in one request,
 * one request after the other; what the server refuses falls back to what it confirmed last.
 */
export class PickedQuantity {
  /** a number, or the text in the field */
  shown: number | string = 0
  focused = false
  private confirmed = 0
  /** whether `confirmed` is what the purchase list holds: it may hold more from before, or from another page */
  private isKnown = false
  private isTyped = false
  private changes = 0
  private waiting: Product | undefined
  private sendTimer: ReturnType<typeof setTimeout> | undefined
  private checkTimer: ReturnType<typeof setTimeout> | undefined
  private requests: Promise<void> = Promise.resolve()

  constructor(private readonly actions: FirstActions) {}

  add(product: Product): void {
    if (!this.hasStock(product)) return
    const { most, message } = quantityLimit(product)
    const now = $parseInt(this.shown)
    if (!now) this.shown = leastQuantity(product)
    else if (now < most) this.shown = now + 1
    else void $toast(message)
    this.sendSoon(product)
  }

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
    this.isTyped = true
    clearTimeout(this.checkTimer)
    this.checkTimer = setTimeout(() => this.isOnItsWay() || this.checkTyped(product), CHECKED_AFTER)
    this.sendSoon(product)
  }

  focus(focused: boolean): void {
    const isDue = this.isOnItsWay()
    this.focused = focused
    if (isDue && !focused) this.flush()
  }

  /** Sends now what would be sent in a moment. */
  flush(): void {
    const product = this.waiting
    if (!product) return
    clearTimeout(this.sendTimer)
    this.waiting = undefined
    if (this.checkTimer) this.checkTyped(product)
    this.requests = noteCartWrite(this.requests.then(() => this.send(product)))
  }

  /** Other pages may have changed the purchase list. */
  forget(): void {
    this.isKnown = false
  }

  /** Begins anew: the product may be bought, or taken off the list. */
  reset(): void {
    this.shown = this.confirmed = 0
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
    this.shown = typed < 0 ? leastQuantity(product) : Math.min(typed, most)
  }

  private sendSoon(product: Product): void {
    this.changes++
    this.waiting = product
    clearTimeout(this.sendTimer)
    this.sendTimer = setTimeout(() => this.isOnItsWay() || this.flush(), SENT_AFTER)
  }

  private async send(product: Product): Promise<void> {
    const { changes } = this
    const asked = $parseInt(this.shown)
    const more = asked - this.confirmed
    // a tap on "+" goes on from what the list holds already; a typed number is meant as it stands. Back at nothing
    // there is nothing to send: a row from before stays.
    const adds = !this.isKnown && !(this.isTyped && asked) && more >= 0
    if (adds && !more) return
    const reply = await this.actions.$callapi(
      'user/addShopCart',
      cartAddRequest(product, {
        quantity: adds ? more : asked,
        price: product.price,
        itemtype: itemTypeName(product.itemtype),
        productsource: product.productsource ?? '',
        ...(adds && { autoadd: true }),
      }),
    )
    const isNewest = changes === this.changes
    if (isNewest) this.isTyped = false
    if (!reply?.data) {
      if (isNewest) this.shown = this.confirmed
      // the product may have been taken off the list elsewhere: the next quantity is meant as the row shows it
      if (reply && this.confirmed) this.isKnown = true
      return
    }
    this.isKnown = true
    if (reply.data.item) this.take($parseInt(reply.data.item.quantity), asked, isNewest)
    showCartCount(reply.data.cartinfo?.count)
  }

  /** What the list holds may differ from what was asked for; changes made meanwhile go on from there. */
  private take(held: number, asked: number, isNewest: boolean): void {
    this.confirmed = held
    if (isNewest) this.shown = held
    else if (!this.isTyped) this.shown = $parseInt(this.shown) + held - asked
  }
}

/** The quantities of a list, by product. What is still to be sent goes out before the page or the list does. */
export function usePickedQuantities(): (product: Product) => PickedQuantity {
  const actions = useFirstActions()
  const quantities = new Map<number, PickedQuantity>()
  const flushAll = () => quantities.forEach((each) => each.flush())
  onShow(() => quantities.forEach((each) => each.forget()))
  onActElsewhere('mall/getShopcart', () => quantities.forEach((each) => each.reset()))
  onHide(flushAll)
  onScopeDispose(flushAll)
  return ({ id }) => {
    if (!quantities.has(id)) quantities.set(id, reactive(new PickedQuantity(actions)) as PickedQuantity)
    return quantities.get(id)!
  }
}
