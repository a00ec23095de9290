import { usePageActions } from '@/services/actions/page-actions'
import { noteCartWrite } from '@/services/api/cart-writes'
import { $toast } from '@/services/dialogs/dialogs'
import { bounded, isBelowLeast, piecesOf, stepped, type Line } from './lines'

const SAVED_AFTER = 1600

/** Brings quantities to the server. Each line has its own timer; what is refused goes back to the confirmed quantity. */
export function useLineSaving(onSaved: () => void) {
  const { $busy, $callapi } = usePageActions()
  const timers = new Map<Line, ReturnType<typeof setTimeout>>()
  const underWay = new Map<Line, Promise<boolean>>()
  let sent = 0

  function forget(line: Line): void {
    clearTimeout(timers.get(line))
    timers.delete(line)
  }

  async function request(line: Line, quantity: number, why?: string): Promise<boolean> {
    const { product, price, skudata } = line
    const sku = skudata ? JSON.stringify(skudata) : null
    if (why) void $toast(why)
    const fields = { product_id: product.id, price, quantity, itemtype: 0, sku, autoadd: false } as const
    const item = (await $busy(() => $callapi('shop/addShopCart', fields)))?.data?.item
    if (item) Object.assign(line, { quantity: item.quantity, price: item.price })
    return Number(item?.quantity) === quantity
  }

  function save(line: Line, quantity: number, why?: string): void {
    forget(line)
    sent++
    const saved: Promise<boolean> = Promise.resolve(underWay.get(line)).then(async () => {
      const isTaken = await request(line, quantity, why)
      if (underWay.get(line) !== saved) return isTaken
      underWay.delete(line)
      if (!timers.has(line)) line.typed = undefined
      onSaved()
      return isTaken
    })
    underWay.set(line, noteCartWrite(saved))
  }

  function saveTyped(line: Line): boolean {
    const wanted = piecesOf(line)
    const [quantity, why] = bounded(line)
    line.typed = String(quantity)
    save(line, quantity, why)
    return quantity === wanted
  }

  function saveSoon(line: Line, isTyping: boolean): void {
    forget(line)
    // in the field a number below the least is still on its way to another one
    timers.set(
      line,
      setTimeout(() => (isTyping && isBelowLeast(line)) || saveTyped(line), SAVED_AFTER),
    )
  }

  function type(line: Line, text: string): void {
    line.typed = text
    saveSoon(line, true)
  }

  const leave = (line: Line) => timers.has(line) && isBelowLeast(line) && saveSoon(line, false)

  /** The lines have been loaded again: what has been typed meanwhile stays. */
  function adopt(lines: Line[]): void {
    for (const [before, timer] of [...timers]) {
      const line = lines.find(({ id }) => id === before.id)
      clearTimeout(timer)
      timers.delete(before)
      if (line) type(line, before.typed ?? '')
    }
  }

  /** Sends what still waits, and awaits every answer. Tells whether the quantities stand as they were shown. */
  async function flush(): Promise<boolean> {
    const inBounds = [...timers.keys()].map(saveTyped)
    return [...inBounds, ...(await Promise.all(underWay.values()))].every(Boolean)
  }

  return { type, leave, adopt, flush, sent: () => sent, step: (line: Line, by: number) => save(line, ...stepped(line, by)) }
}
