import { expect, test, vi } from 'vitest'
import { appActions } from '@/services/actions/page-actions'
import { $callapi } from '@/services/api/api'
import { confirmByCode } from './card-codes'

vi.mock('@/services/dialogs/dialogs', () => ({ $doing: vi.fn(), $done: vi.fn(), $toast: vi.fn() }))
vi.mock('@/services/api/api', async (load) => ({ ...(await load<object>()), $callapi: vi.fn() }))

test.each([
  ['confirmed', '222222', true],
  ['given up', null, false],
])('codes are asked for until the payment is %s', async (_end, last, confirmed) => {
  const typed = ['send', '111111', last]
  const sent: unknown[] = []
  const replies = [{ data: { success: true, kwargs: { serial: 's' } } }, { code: 1, data: { success: true } }, { data: { success: true } }]
  vi.mocked($callapi).mockImplementation(async (api, fields) => {
    sent.push([api, { ...(fields as { kwargs: object }).kwargs }])
    return replies[sent.length - 1] as any
  })
  const asking = { askCode: async () => typed.shift() ?? null, pay: <R>(call: () => Promise<R>) => call(), isOver: () => false }
  expect(await confirmByCode(appActions, { poid: 1, ptid: 4, kwargs: { fastpay: 7, step: 0 } }, asking)).toBe(confirmed)
  expect(sent).toEqual([
    ['pay/fastPaySendSms', { fastpay: 7, step: 1, code: 'send' }],
    ['pay/fastPayConfirm', { fastpay: 7, step: 2, code: '111111', serial: 's' }],
    ...(confirmed ? [['pay/fastPayConfirm', { fastpay: 7, step: 3, code: '222222', serial: 's' }]] : []),
  ])
})
