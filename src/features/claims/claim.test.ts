/*
 * Saves a claim against a stubbed fetch and counts the monitor reports.
 */
import { expect, test, vi } from 'vitest'
import { $monitor } from '@/services/monitor'
import { unitPage } from '../../../tests/support/unit-page'
import { useClaim } from './claim'

vi.mock('@/services/timing/sleep')
vi.mock('@/services/monitor')
// save reads the claim's id and item id, so the stub has them loaded from the start.
vi.mock('@/services/loaders', () => ({ $Loader: () => ({ data: { id: 7, item: { id: 8 } } }) }))

test.each([
  [null, 0],
  [{ code: 1, data: {} }, 0],
  [{ code: 0, data: { id: 1 } }, 1],
])('after the reply %j a success is reported %i times', async (reply, times) => {
  // The rows share this mock, so earlier calls must not count.
  vi.mocked($monitor).mockClear()
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify(reply)))
  await unitPage({ $query: vi.fn() })
    .setUp(() => useClaim({}))
    .save({})
  expect($monitor).toHaveBeenCalledTimes(times)
})
