import { expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { createPage, PAGE } from '@/runtime/pages'
import { $callapi } from '@/services/api/api'
import { $monitor } from '@/services/monitor'
import { useClaim } from './claim'

vi.mock('@/services/api/api')
vi.mock('@/services/dialogs/dialogs')
vi.mock('@/services/monitor')
vi.mock('@/services/loaders', () => ({ $Loader: () => ({ data: { id: 7, item: { id: 8 } } }) }))

test.each([
  [null, 0],
  [{ code: 1, data: {} }, 0],
  [{ code: 0, data: { id: 1 } }, 1],
])('after the reply %j a success is reported %i times', async (reply, times) => {
  vi.mocked($monitor).mockClear()
  vi.mocked($callapi).mockResolvedValue(reply)
  const app = createApp({}).provide(PAGE, createPage({}, { route: 'pages/me/order/aftersales', options: {} }))
  await app.runWithContext(() => useClaim({})).save({})
  expect($monitor).toHaveBeenCalledTimes(times)
})
