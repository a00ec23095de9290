/*
 * Follows a call from the given number to the `tel:` address, with the server, the permission, the
 * toast and the opening of other apps mocked. `beforeEach` clears the recorded calls and grants
 * the permission, so a test states only its exceptions.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { openOutside } from '@/runtime/outside'
import { APP } from '@/runtime/pages'
import { callAny } from '@/services/api/api'
import { $toast } from '@/services/dialogs/dialogs'
import { $checkPermission } from './permission'
import { $call } from './phone'

vi.mock('@/runtime/outside', () => ({ openOutside: vi.fn() }))
vi.mock('@/services/api/api', () => ({ callAny: vi.fn() }))
// Only the toast is replaced; the other dialogs keep their real code.
vi.mock('@/services/dialogs/dialogs', async (load) => ({ ...(await load<object>()), $toast: vi.fn() }))
vi.mock('@/services/navigation/navigation', () => ({ $getCurrentFullPath: () => 'pages/me/order/detail' }))
vi.mock('./permission', () => ({ $checkPermission: vi.fn() }))

const api = vi.mocked(callAny)

beforeEach(() => {
  vi.clearAllMocks()
  vi.mocked($checkPermission).mockResolvedValue(true)
})

test('a number is dialled, an encrypted one after the server has named it', async () => {
  await $call(APP, '0871-1')
  expect(api).not.toHaveBeenCalled()
  // This reply serves the one number that begins with "$"; 0871-1 is dialled as given.
  api.mockResolvedValueOnce({ data: { phone: '138' } })
  await $call(APP, '$x', '配送货联系收货人')
  expect(api).toHaveBeenCalledWith(APP, 'main/decryptPhone', { ep: '$x', path: 'pages/me/order/detail', reason: '配送货联系收货人' })
  expect(vi.mocked(openOutside).mock.calls).toEqual([['tel:0871-1'], ['tel:138']])
})

test('nothing is dialled without a number, without leave, or when the server refuses', async () => {
  await $call(APP, '')
  expect($toast).toHaveBeenCalledWith('电话为空')
  // A refusal carries no `data`, so the decrypted number is undefined and the call ends before the
  // dialer.
  api.mockResolvedValueOnce({ code: 1, msg: '无权查看' })
  await $call(APP, '$x')
  vi.mocked($checkPermission).mockResolvedValueOnce(false)
  await $call(APP, '138')
  expect(openOutside).not.toHaveBeenCalled()
})
