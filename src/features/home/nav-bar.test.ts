import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { useUserStore } from '@/store/user'
import { unitPage } from '../../../tests/support/unit-page'
import NavBar from './nav-bar.vue'

const reLaunch = vi.fn()
/**
 * vi.mock is moved above the imports, so its factory can use only what is hoisted along with it.
 */
const reply = vi.hoisted(() => vi.fn())
vi.mock('@/services/api/api', async (load) => ({ ...(await load<object>()), $callapi: reply }))

function draw(user: object, props = {}) {
  const pinia = createPinia()
  // The store must be active before the user is filled in, and the app gets the same one.
  setActivePinia(pinia)
  Object.assign(useUserStore().user, user)
  const root = document.createElement('div')
  const $selectData = async () => ({ id: 7, area: { id: 510100 } })
  unitPage({ reLaunch, $selectData }).appOf(NavBar, props).use(pinia).mount(root)
  return root
}

beforeEach(() => reLaunch.mockClear())

// A zone without an aid still asks for an address; a long last part is cut after five characters.
test.each([
  [{ id: 0 }, 'Vandoro'],
  [{ id: 1, flag: '[zone][notrace]' }, 'Vandoro'],
  [{ id: 1, flag: null }, '请选地址'],
  [{ id: 1, zoneinfo: { zrid: 3, name: '云南 昆明' } }, '请选地址'],
  [{ id: 1, zoneinfo: { zrid: 3, aid: 5, name: '云南 大理 双江拉祜族佤族' } }, '双江拉祜族...'],
])('%o buys in "%s"', (user, text) => {
  expect(draw(user).querySelector('header > div')!.firstElementChild!.textContent).toBe(text)
})

// 12 and '12' are the same zone, so only the move to 13 relaunches.
test.each([
  [12, '12', []],
  ['12', 12, []],
  [12, 13, [['/pages/home/placeorder']]],
])('from zone %o to zone %o', async (before, after, launches) => {
  const root = draw({ id: 1, zoneinfo: { zrid: before, aid: 5, name: '昆明' } }, { pageSite: 'placeorder' })
  reply.mockResolvedValue({ code: 0, data: { zrid: after, aid: 510100, name: '四川 成都' } })
  root.querySelector<HTMLElement>('[aria-label$="选择收货地址"]')!.click()
  await vi.waitFor(() => expect(root.textContent).toContain('成都'))
  await nextTick()
  expect(reply).toHaveBeenCalledWith(expect.anything(), 'setUserArea', { aid: 510100, addressId: 7 })
  expect(reLaunch.mock.calls).toEqual(launches)
})
