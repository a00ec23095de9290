/*
 * Runs the real user store and followUser against mocked services that write each call to one
 * shared list, told. The tests set users in the store, wait for the asynchronous steps to end, and
 * then compare the list, so the order of the calls is tested as well as their content.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
// compiled here, and not within the first test's time
import './user-change'

const told: unknown[] = []
/**
 * Vitest lifts vi.mock above the imports; vi.hoisted lifts this object too, so the factories can
 * refer to it.
 */
const state = vi.hoisted(() => ({ setting: undefined as object | undefined }))

vi.mock('@/runtime/pages', async (load) => ({ ...(await load<object>()), dismissPages() {} }))
vi.mock('@/services/api/lazy', () => ({ $lazy: async () => state.setting, forgetLazyApiData() {} }))
vi.mock('@/services/api/api', () => ({ $callapi: async () => ({ data: { zrid: 3, name: '云南 昆明', hsups: [] } }) }))
vi.mock('@/services/monitor', () => ({
  $getQxTrack: async () => ({ login: (id: number) => told.push(`login ${id}`), logout: () => told.push('logout') }),
}))
vi.mock('@/services/events/event-bus', () => ({
  $QXWS: ({ wsurl }: { wsurl: string }) => {
    told.push(`open ${wsurl}`)
    return { attach: ({ user_id }: any) => told.push({ user_id }), close: () => told.push('close') }
  },
}))

const settled = () => new Promise((resolve) => setTimeout(resolve, 5))
const eventbus = { wsurl: 'ws://a/', channel: 'app', topic: 'notice' }

/**
 * user-change keeps the last user's id in a module variable. Resetting the modules sets it back to
 * 0, and importing the store and followUser afterwards makes both use the same new store.
 */
async function freshStore() {
  vi.resetModules()
  setActivePinia(createPinia())
  const { useUserStore } = await import('@/store/user')
  const { followUser } = await import('./user-change')
  followUser()
  return useUserStore()
}

beforeEach(() => {
  told.length = 0
  state.setting = { eventbus }
})

test('a sign-out leaves nothing of the last user but the zone', async () => {
  const store = await freshStore()
  store.SET_USER(null)
  await settled()
  // No user means id 0, which equals the initial lastUserId, so nothing is told.
  expect(told).toEqual([])

  store.SET_USER({ id: 5, name: '花店', showname: '春天里', vipflag: 2 })
  store.SET_USER({ id: 5, name: '新花店' })
  await settled()
  expect(store.user).toMatchObject({ name: '新花店', vipflag: 2, showname: '春天里', zoneinfo: { zrid: 3 } })
  expect(told).toEqual(['login 5', 'open ws://a/', { user_id: 5 }])

  store.SET_USER()
  await settled()
  expect(store.user).toMatchObject({ id: 0, name: '未登录', vipflag: 0, zoneinfo: { zrid: 3 } })
  expect(store.user.showname).toBeUndefined()
  expect(told.slice(3)).toEqual(['logout', { user_id: null }])
})

test('quick changes end with the newest user; settings without a bus end the connection', async () => {
  const store = await freshStore()
  store.SET_USER({ id: 5 })
  store.SET_USER({ id: 6 })
  await settled()
  // User 5 is still waiting for the settings when 6 arrives; his id then no longer matches
  // lastUserId, and he is never attached.
  expect(told.filter((each) => typeof each === 'object')).toEqual([{ user_id: 6 }])

  state.setting = undefined
  store.SET_USER({ id: 7 })
  await settled()
  // No answer leaves the open connection alone; an answer without eventbus closes it.
  expect(told.at(-1)).toEqual({ user_id: 7 })
  state.setting = {}
  store.SET_USER({ id: 8 })
  await settled()
  expect(told.at(-1)).toBe('close')
})
