/*
 * Checks that $login hands the profile and WeChat's code to the server and stores the session, and
 * that $getAccountInfo holds on to the first id it learns. WeChat and the server are mocks;
 * storage is real, and the results are read from it.
 */
import { expect, test, vi } from 'vitest'
import { APP } from '@/runtime/pages'
import { getStorage } from '@/runtime/storage'
import { $getAccountInfo, $login } from './wechat-login'

/**
 * The mock factories run before the imports, so what they use has to be hoisted with them.
 */
const { callAny, miniProgramId } = vi.hoisted(() => ({ callAny: vi.fn(), miniProgramId: vi.fn() }))
vi.mock('@/services/api/api', () => ({ callAny }))
vi.mock('@/runtime/wechat', () => ({ miniProgramId, findWeChat: async () => ({ login: async () => ({ code: 'c' }) }) }))

test("a mini-program's login keeps its session, and a refused one rejects", async () => {
  const profile = { encryptedData: 'e', iv: 'i', rawData: 'r', signature: 's', userInfo: { avatarUrl: 'a.png' } }
  callAny.mockResolvedValueOnce({ data: { session_id: 'S' } }).mockResolvedValueOnce({ code: 1, msg: '签名错误' })
  await $login(APP, profile)
  expect(callAny).toHaveBeenCalledWith(APP, 'wxlogin', expect.objectContaining({ code: 'c', iv: 'i', icon: 'a.png' }))
  await expect($login(APP, profile)).rejects.toThrow('签名错误')
  expect(getStorage('session_id')).toBe('S')
})

// The call in the middle stores wx1; from then on the stored id wins over what miniProgramId
// answers.
test('its id is kept once it is known', () => {
  expect($getAccountInfo()).toBe('')
  miniProgramId.mockReturnValue('wx1')
  $getAccountInfo()
  miniProgramId.mockReturnValue('wx2')
  expect($getAccountInfo()).toBe('wx1')
})
