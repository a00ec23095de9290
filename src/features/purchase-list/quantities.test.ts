/*
 * Checks how Quantities gathers changes into requests, falls back after a failed one and treats a
 * field in use. Fake timers drive the 600 ms delay, and the mocked $callapi confirms whatever
 * quantity is asked for at a price of 2 unless a test replaces its answer. Typed text is sent as a
 * string and steps as numbers, which the expected lists tell apart.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { CartLine } from '@/types/purchase-list/cart'
import type { CartAddRequest } from '@/types/purchase-list/cart.api'
import { unitPage } from '../../../tests/support/unit-page'
import { Quantities, type Outcome } from './quantities'

const call = vi.fn()
const { actions } = unitPage({ $callapi: call })
const sent = () => call.mock.calls.map(([, request]) => (request as CartAddRequest).quantity)
const confirm = async (_: string, { quantity }: CartAddRequest) => ({
  code: 0,
  data: { item: { id: 1, quantity: Number(quantity), price: 2 } },
})

let line: CartLine
let outcomes: Outcome[]
let quantities: Quantities

beforeEach(() => {
  vi.useFakeTimers()
  call.mockReset().mockImplementation(confirm as never)
  line = { id: 1, itemtype: 0, quantity: 5, price: 3, product: { id: 9, price: 3, minquantity: 5 } } as unknown as CartLine
  outcomes = []
  quantities = new Quantities(actions, (_, outcome) => outcomes.push(outcome))
})
afterEach(() => vi.useRealTimers())

test('three quick taps make one request, whose price is taken', async () => {
  for (let tap = 0; tap < 3; tap++) {
    quantities.change(line, 'add')
    // Each tap restarts the timer, so 1797 ms pass without a request; the one further millisecond
    // below sends 8 alone.
    await vi.advanceTimersByTimeAsync(599)
  }
  expect([line.quantity, sent()]).toEqual([8, []])
  await vi.advanceTimersByTimeAsync(1)
  expect([line.quantity, line.price, sent(), outcomes]).toEqual([8, 2, [8], ['confirmed']])
})

test('at the least quantity a minus changes nothing, and is sent', async () => {
  quantities.change(line, 'sub')
  await vi.advanceTimersByTimeAsync(600)
  expect([line.quantity, sent()]).toEqual([5, [5]])
})

test.each([
  [{ code: 1, msg: '库存不足' }, 'refused'],
  [null, 'lost'],
])('after %j the line shows what was confirmed last', async (reply, outcome) => {
  // Confirms 6 first, so that the fallback from 99 is shown to be the last confirmed quantity and
  // not the 5 it started with. The flush then yields false, since 99 was shown and 6 stands.
  quantities.change(line, 'add')
  await quantities.flush()
  call.mockResolvedValue(reply as never)
  quantities.type(line, '99')
  expect(await quantities.flush()).toBe(false)
  expect([line.quantity, sent(), outcomes]).toEqual([6, [6, '99'], ['confirmed', outcome]])
})

test('a change during a request waits for its answer, which does not undo it', async () => {
  let reply = () => {}
  call.mockImplementationOnce((async (name: string, request: CartAddRequest) => {
    // Holds the first answer until reply is called. By then the write counts two changes while the
    // request noted one, so the confirmed 6 does not overwrite the 7.
    await new Promise<void>((resolve) => (reply = resolve))
    return confirm(name, request)
  }) as never)
  quantities.change(line, 'add')
  await vi.advanceTimersByTimeAsync(600)
  quantities.change(line, 'add')
  await vi.advanceTimersByTimeAsync(600)
  expect([line.quantity, sent()]).toEqual([7, [6]])
  reply()
  await vi.advanceTimersByTimeAsync(0)
  expect([line.quantity, sent()]).toEqual([7, [6, 7]])
})

test('a load leaves alone what is being typed, or has not been sent yet', async () => {
  const loaded = (quantity: number) => ({ ...line, quantity })
  quantities.type(line, '')
  await vi.advanceTimersByTimeAsync(600)
  // The timer has already fired without a request, so nothing is left to send; only the empty,
  // still typed field makes adopt keep the write.
  quantities.sendSteps()
  const second = loaded(5)
  quantities.adopt([second])
  expect(second.quantity).toBe('')
  quantities.type(second, '30')
  const third = loaded(5)
  quantities.adopt([third])
  await vi.advanceTimersByTimeAsync(600)
  expect([third.quantity, sent()]).toEqual([30, ['30']])
  // By now 30 is confirmed and no timer runs, so adopt forgets the write and the loaded 31 stands.
  const fourth = loaded(31)
  quantities.adopt([fourth])
  expect(fourth.quantity).toBe(31)
})

test('an emptied field is never sent, and has its number back once it is left', async () => {
  quantities.type(line, '')
  await vi.advanceTimersByTimeAsync(600)
  expect([line.quantity, sent()]).toEqual(['', []])
  quantities.leave(line)
  expect(line.quantity).toBe(5)
})
