import { emitEvent, onEvent } from '@/runtime/events'
import { $parseInt } from '@/services/format/number'
import type { ApiData, ApiResult } from '@/types/contract'

interface Lines {
  ids: number[]
  quantity: number
}

const CHANGED = 'purchase-list-lines'

/** Tells every page how much these lines of the purchase list hold now: nothing once they have left it. */
export const tellOfLines = (ids: number[], quantity = 0): void => emitEvent(CHANGED, { ids, quantity } satisfies Lines)

export const followLines = (hear: (lines: Lines) => void): unknown => onEvent(CHANGED, hear)

type Put = (wanted: { quantity: number; autoadd?: true }) => Promise<ApiResult<ApiData<'user/addShopCart'>> | null>

/** The quantity of one product that a row shows, and what the purchase list holds of it as far as the row knows. */
export class ListedQuantity {
  /** a number, or the text in the field */
  shown: number | string = 0
  /** what the list held last */
  confirmed = 0
  protected isTyped = false
  private line: number | undefined
  /** whether it still holds that: there may be more on it from before, or from another page */
  private isKnown = false
  private isUnsent = false
  private changes = 0

  noteChange(isTyped = this.isTyped): void {
    this.changes++
    this.isUnsent = true
    this.isTyped = isTyped
  }

  /** Other pages may have changed the purchase list. */
  forget(): void {
    this.isKnown = false
  }

  /** What another page has made of the line. A change that has not been sent yet goes on from there. */
  hear({ ids, quantity }: Lines): void {
    if (this.line && ids.includes(this.line)) this.take(quantity, this.confirmed, !this.isUnsent)
  }

  /** Brings the quantity to the list. What is refused falls back to what that held last. */
  async save(least: number, put: Put): Promise<void> {
    // an emptied field is on its way to another number
    if (this.shown === '') return
    this.isUnsent = false
    const { changes, confirmed: before } = this
    const asked = $parseInt(this.shown)
    const more = asked - before
    // a tap on "+" goes on from what the list holds already; a typed number is meant as it stands. Back at nothing
    // there is nothing to send: a row from before stays.
    const adds = !this.isKnown && !(this.isTyped && asked) && more >= 0
    if (adds && !more) return
    const reply = await put(adds ? { quantity: more, autoadd: true } : { quantity: asked })
    const isNewest = changes === this.changes
    if (isNewest) this.isTyped = false
    if (!reply?.data) {
      if (isNewest) this.shown = this.confirmed
      // the product may have been taken off the list elsewhere: the next quantity is meant as the row shows it
      if (reply && this.confirmed) this.isKnown = true
      return
    }
    this.isKnown = true
    const { item } = reply.data
    this.line = item?.id
    this.take(asked && $parseInt(item?.quantity ?? asked), asked, isNewest)
    // it held some before the first tap, which then means one more, not the least quantity again
    if (adds && !before && this.confirmed > more && least > 1 && !this.isTyped) {
      this.shown = $parseInt(this.shown) - least + 1
      if (isNewest) return this.save(least, put)
    }
    if (item) tellOfLines([item.id], this.confirmed)
  }

  /** What the list holds may differ from what was asked for; changes made meanwhile go on from there. */
  private take(held: number, asked: number, isNewest: boolean): void {
    this.confirmed = held
    if (isNewest) this.shown = held
    else if (!this.isTyped) this.shown = $parseInt(this.shown) + held - asked
  }
}
