/*
 * Runs `confirmByCode` against a scripted dialog and a scripted server and compares the calls that
 * went out: a request to send a code, a code that is refused, and a last entry that either
 * confirms or is null.
 */
import { expect, test, vi } from 'vitest'
import { unitPage } from '../../../../tests/support/unit-page'
import { confirmByCode } from './card-codes'

vi.mock('@/services/dialogs/dialogs', async (load) => ({ ...(await load<object>()), $toast: vi.fn() }))

test.each([
  ['confirmed', '222222', true],
  ['given up', null, false],
])('codes are asked for until the payment is %s', async (_end, last, confirmed) => {
  const typed = ['send', '111111', last]
  const sent: unknown[] = []
  // Taken in the order of the calls: the serial of the first goes into the later ones, and the
  // second has no `data`, so that another code is asked for.
  const replies = [{ data: { success: true, kwargs: { serial: 's' } } }, { code: 1 }, { data: { success: true } }]
  async function call(api: string, { kwargs }: { kwargs: object }) {
    // Copied, because `kwargs` is one object that later steps change.
    sent.push([api, { ...kwargs }])
    return replies[sent.length - 1]
  }
  const { actions } = unitPage({ $callapi: call, $send: call })
  const asking = { askCode: async () => typed.shift() ?? null, pay: <R>(call: () => Promise<R>) => call(), isOver: () => false }
  expect(await confirmByCode(actions, { poid: 1, ptid: 4, kwargs: { fastpay: 7, step: 0 } }, asking)).toBe(confirmed)
  expect(sent).toEqual([
    ['pay/fastPaySendSms', { fastpay: 7, step: 1, code: 'send' }],
    ['pay/fastPayConfirm', { fastpay: 7, step: 2, code: '111111', serial: 's' }],
    ...(confirmed ? [['pay/fastPayConfirm', { fastpay: 7, step: 3, code: '222222', serial: 's' }]] : []),
  ])
})
