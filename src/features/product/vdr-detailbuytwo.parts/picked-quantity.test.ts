/*
 * Runs `PickedQuantity` against a faked server under fake timers. `answer` plays the server:
 * `held` is the total on the purchase list, to which a request with `autoadd` adds its quantity
 * and which any other request replaces. The tests tap or type, move the clock past the 700 ms send
 * delay, then compare what the row shows, what was sent and what is held. `held`, the mocks and
 * the timers are set afresh before each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { $toast } from '@/services/dialogs/dialogs'
import type { Product } from '@/types/product/product'
import type { CartAddRequest } from '@/types/purchase-list/cart.api'
import { unitPage } from '../../../../tests/support/unit-page'
import { tellOfLines } from '../listed-quantity'
import { PickedQuantity, usePickedQuantities } from './picked-quantity'

vi.mock('@/services/dialogs/dialogs', async (load) => ({ ...(await load<object>()), $toast: vi.fn() }))

const call = vi.fn()
const { actions, setUp } = unitPage({ $callapi: call })
const lily = { id: 1, name: '西伯利亚', price: 30, stock: 60, minquantity: 10, itemtype: 120000 } as Product
/**
 * Each request as a pair of quantity and `autoadd`; `undefined` in second place means that the
 * quantity is the new total.
 */
const sent = () => call.mock.calls.map(([, request]) => [(request as CartAddRequest).quantity, (request as CartAddRequest).autoadd])

/** a purchase list that holds some of it already */
let held = 0
const answer = async (_name: string, { quantity, autoadd }: CartAddRequest) => {
  held = autoadd ? held + quantity! : quantity!
  return { code: 0, data: { item: { id: 7, quantity: held, price: 30 } } }
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  held = 0
  call.mockImplementation(answer as never)
})
afterEach(() => vi.useRealTimers())

test('quick taps make one request', async () => {
  const picked = new PickedQuantity(actions)
  for (let tap = 0; tap < 5; tap++) {
    picked.add(lily)
    // 600 ms is short of the 700 ms delay, so each tap restarts the wait. The taps show 10, 11,
    // 12, 13 and 14, and only the further 100 ms below lets the request go.
    await vi.advanceTimersByTimeAsync(600)
  }
  expect([picked.shown, sent()]).toEqual([14, []])
  await vi.advanceTimersByTimeAsync(100)
  expect([picked.shown, sent()]).toEqual([14, [[14, true]]])
  expect(call.mock.calls[0]![1]).toMatchObject({ itemtype: 'wxvideo', price: 30, productsource: '' })

  // The line is confirmed at 14 by now, so the change goes out as the new total 13, without
  // `autoadd`.
  picked.subtract(lily)
  await vi.advanceTimersByTimeAsync(700)
  expect([picked.shown, sent().at(-1)]).toEqual([13, [13, undefined]])
})

// The row does not know what the list holds before its first answer. With 30 held, the first
// request adds 10 and makes 40; the row must still end at 31, one more than before. With nothing
// held, the least quantity of 10 stands.
test.each([
  [1, 4, 5],
  [5, 5, 6],
  [10, 30, 31],
  [10, 0, 10],
])('of goods sold from %i up, "+" on a new row makes %i on the list %i', async (minquantity, before, after) => {
  held = before
  const picked = new PickedQuantity(actions)
  picked.add({ ...lily, minquantity })
  await vi.advanceTimersByTimeAsync(700)
  expect([picked.shown, held]).toEqual([after, after])
})

test('a row shows what another page has made of its line, and keeps what is still to be sent', async () => {
  const picked = setUp(usePickedQuantities)(lily)
  picked.add(lily)
  await vi.advanceTimersByTimeAsync(700)
  tellOfLines([8])
  expect(picked.shown).toBe(10)
  held = 15
  tellOfLines([7], held)
  expect(picked.shown).toBe(15)
  // This tap makes 16, one above the 15 that the row was told of. When the line is then reported
  // gone, only the unsent step remains, hence 1.
  picked.add(lily)
  held = 0
  tellOfLines([7])
  expect(picked.shown).toBe(1)
  // A typed number is a total and not a step, so the news that the line holds 3 leaves 12 in
  // place.
  picked.type(lily, '12')
  tellOfLines([7], 3)
  await vi.advanceTimersByTimeAsync(700)
  expect([picked.shown, held]).toEqual([12, 12])
})

// Stock is 60 and the least quantity 10. A typed 5 is not raised to 10, so "+" makes it 6; 999 is
// cut to 60 with a message; a negative number becomes 10. A row that ends at 0 with nothing on the
// list sends nothing.
test.each([
  ['5', '+', 6, [6]],
  ['10', '-', 0, []],
  ['999', '', 60, [60]],
  ['-3', '', 10, [10]],
  ['12abc', '', 12, [12]],
  ['', '', 0, []],
])('"%s" typed, then "%s", shows %j', async (text, tap, shown, quantities) => {
  const picked = new PickedQuantity(actions)
  picked.type(lily, text)
  if (tap === '+') picked.add(lily)
  if (tap === '-') picked.subtract(lily)
  await vi.advanceTimersByTimeAsync(700)
  expect([picked.shown, sent().map(([quantity]) => quantity)]).toEqual([shown, quantities])
  expect(vi.mocked($toast).mock.calls).toEqual(text === '999' ? [['库存不足']] : [])
})

test('an emptied field takes the product off the list only when it is left', async () => {
  held = 10
  const picked = new PickedQuantity(actions)
  picked.add(lily)
  await vi.advanceTimersByTimeAsync(700)
  picked.focus(true)
  picked.type(lily, '')
  // Both timers run out here, but the field is focused and empty, so neither corrects nor sends
  // anything.
  await vi.advanceTimersByTimeAsync(700)
  expect([picked.shown, held]).toEqual(['', 11])
  picked.type(lily, '25')
  await vi.advanceTimersByTimeAsync(700)
  expect([picked.shown, held]).toEqual([25, 25])
  picked.type(lily, '')
  picked.focus(false)
  // Leaving the field sends at once. Moving the clock by 0 ms only lets the pending promises
  // finish.
  await vi.advanceTimersByTimeAsync(0)
  expect([picked.shown, held]).toEqual([0, 0])
})

test('a refused quantity gives way to the confirmed one; without stock nothing is sent', async () => {
  const picked = new PickedQuantity(actions)
  picked.add(lily)
  await vi.advanceTimersByTimeAsync(700)
  call.mockResolvedValue({ code: 1, msg: '已截单' })
  picked.add(lily)
  await vi.advanceTimersByTimeAsync(700)
  expect([picked.shown, sent()]).toEqual([
    10,
    [
      [10, true],
      [11, undefined],
    ],
  ])

  // Without stock the tap is turned away before `shown` changes, so the count of requests stays at
  // two.
  picked.add({ ...lily, stock: 0 })
  await vi.advanceTimersByTimeAsync(700)
  expect([picked.shown, sent().length]).toEqual([10, 2])
})

test('a product that was taken off the list elsewhere can be added again', async () => {
  call.mockImplementation((async (name: string, request: CartAddRequest) => {
    // This server refuses totals below 10, so a "+" after the line has gone must start again at 10
    // and not at 1.
    const total = request.quantity! + (request.autoadd ? held : 0)
    return total < 10 ? { code: 1, msg: '10扎起订' } : answer(name, request)
  }) as never)
  const picked = new PickedQuantity(actions)
  picked.add(lily)
  await vi.advanceTimersByTimeAsync(700)
  held = 0
  picked.forget()
  for (const shown of [10, 11]) {
    picked.add(lily)
    await vi.advanceTimersByTimeAsync(700)
    expect(picked.shown).toBe(shown)
  }
  expect(held).toBe(11)
})

test('a change during a request waits for its answer and builds on it', async () => {
  held = 20
  let reply = () => {}
  call.mockImplementationOnce((async (name: string, request: CartAddRequest) => {
    // Holds the first answer back until `reply()` is called, so that the second tap falls within
    // the running request.
    await new Promise<void>((resolve) => (reply = resolve))
    return answer(name, request)
  }) as never)
  const picked = new PickedQuantity(actions)
  picked.add(lily)
  await vi.advanceTimersByTimeAsync(700)
  picked.add(lily)
  await vi.advanceTimersByTimeAsync(700)
  expect(sent()).toEqual([[10, true]])
  reply()
  await vi.advanceTimersByTimeAsync(0)
  // The 20 held and two taps make 22. The first request brought the list to 30, and the second one
  // sets the total that both taps meant.
  expect([picked.shown, sent(), held]).toEqual([
    22,
    [
      [10, true],
      [22, undefined],
    ],
    22,
  ])
})
