import { leastQuantity } from '@/features/product/bounds'
import { itemTypeName, showCartCount } from '@/features/product/cart'
import { tellOfLines } from '@/features/product/listed-quantity'
import type { PageActions } from '@/services/actions/page-actions'
import { noteCartWrite } from '@/services/api/cart-writes'
import { $parseInt } from '@/services/format/number'
import type { CartLine } from '@/types/purchase-list/cart'
import { bundlesOf } from './totals'

export type QuantityChange = 'add' | 'sub' | 'input'

const SENT_AFTER = 600

/** How sending went: "lost" leaves open what the server holds now. */
export type Outcome = 'confirmed' | 'refused' | 'lost'

interface Write {
  line: CartLine
  /** the quantity that the server confirmed last */
  confirmed: CartLine['quantity']
  changes: number
  /** the buyer is still in the field */
  isTyped: boolean
  timer?: ReturnType<typeof setTimeout>
  requests: Promise<void>
}

/**
 * Brings changed quantities to the server: quick changes of a line in one request, one request after the other. What
 * is refused falls back to what was confirmed.
 */
export class Quantities {
  /** requests of all lines, ever */
  sent = 0
  private writes = new Map<number, Write>()

  constructor(
    private readonly actions: PageActions,
    private readonly settled: (line: CartLine, outcome: Outcome) => void,
    private readonly changed: (line: CartLine) => void = () => {},
  ) {}

  change(line: CartLine, change: QuantityChange): void {
    const write = this.writeOf(line)
    const least = leastQuantity(line.product)
    const now = bundlesOf(line)
    write.isTyped = false
    if (change === 'add') line.quantity = now ? now + 1 : least
    if (change === 'sub') line.quantity = now > least ? now - 1 : line.quantity
    this.sendSoon(write)
  }

  type(line: CartLine, text: string): void {
    const write = this.writeOf(line)
    write.isTyped = true
    line.quantity = text
    this.sendSoon(write)
  }

  /** The buyer has left the field: without a number in it the line keeps what it had. */
  leave(line: CartLine): void {
    const write = this.writes.get(line.id)
    if (!write) return
    write.isTyped = false
    if (!bundlesOf(line)) line.quantity = write.confirmed
  }

  /**
   * Sends now what would be sent in a moment, and waits for every answer. Tells whether the quantities stand as they
   * were shown.
   */
  async flush(): Promise<boolean> {
    const writes = [...this.writes.values()]
    const shown = writes.map(({ line }) => bundlesOf(line))
    for (const write of writes) {
      this.leave(write.line)
      if (write.timer) this.send(write)
    }
    await Promise.all(writes.map(({ requests }) => requests))
    return writes.every(({ line }, at) => bundlesOf(line) === shown[at])
  }

  /** Sends now what would be sent in a moment, but for a field that is still being typed in. */
  sendSteps(): void {
    for (const write of this.writes.values()) if (write.timer && !write.isTyped) this.send(write)
  }

  /** The lines have been loaded again. What has been changed since, and not been sent yet, stays. */
  adopt(lines: CartLine[]): void {
    for (const [id, write] of this.writes) {
      const line = lines.find((each) => each.id === id)
      if (line && (write.timer || (write.isTyped && !bundlesOf(write.line)))) {
        write.confirmed = line.quantity
        line.quantity = write.line.quantity
        write.line = line
      } else {
        clearTimeout(write.timer)
        this.writes.delete(id)
      }
    }
  }

  private writeOf(line: CartLine): Write {
    const write = this.writes.get(line.id) ?? { line, confirmed: line.quantity, changes: 0, isTyped: false, requests: Promise.resolve() }
    this.writes.set(line.id, write)
    return write
  }

  private sendSoon(write: Write): void {
    write.changes++
    this.changed(write.line)
    clearTimeout(write.timer)
    write.timer = setTimeout(() => this.send(write), SENT_AFTER)
  }

  private send(write: Write): void {
    clearTimeout(write.timer)
    write.timer = undefined
    this.sent++
    write.requests = noteCartWrite(write.requests.then(() => this.request(write)))
  }

  private async request(write: Write): Promise<void> {
    const { line, changes } = write
    // an emptied field is on its way to another number, and a quantity of 0 would take the line off the list
    if (!bundlesOf(line)) return
    // the server gets the number that the total counts, not what was typed behind it
    if (!/^\d+$/.test(String(line.quantity))) line.quantity = bundlesOf(line)
    const kind = itemTypeName(line.itemtype)
    const reply = await this.actions.$callapi('user/addShopCart', {
      product_id: line.product.id,
      quantity: line.quantity as number,
      ...(typeof kind === 'string' && { itemtype: kind }),
      pricce: line.product.price,
      autoadd: false,
    })
    const item = reply?.data?.item
    if (item) {
      write.confirmed = item.quantity ?? line.quantity
      line.price = item.price ?? line.price
      if (kind !== 'collects') showCartCount(reply?.data?.cartinfo?.count)
      tellOfLines([line.id], $parseInt(write.confirmed))
    }
    if (changes === write.changes) line.quantity = write.confirmed
    this.settled(line, item ? 'confirmed' : reply ? 'refused' : 'lost')
  }
}
