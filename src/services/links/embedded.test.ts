/*
 * Runs $launchUniMp with a mocked server reply and a mocked container, while the storage is the
 * real one. What one launch stores therefore decides what the next one does, and the number of
 * install calls shows whether the stored records were enough.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { APP, createPage } from '@/runtime/pages'
import { getStorage } from '@/runtime/storage'
import { $toast } from '@/services/dialogs/dialogs'
import { $launchUniMp, $removeUniMp } from './embedded'

const { container, $callapi } = vi.hoisted(() => ({
  $callapi: vi.fn(),
  container: { download: vi.fn(), install: vi.fn(), isInstalled: vi.fn(), keepIcon: vi.fn(), open: vi.fn() },
}))
vi.mock('@/runtime/embedded/container', () => container)
vi.mock('@/services/api/api', async (load) => ({ ...(await load<object>()), $callapi }))
vi.mock('@/services/dialogs/dialogs', () => ({ $doing: vi.fn(), $done: vi.fn(), $toast: vi.fn() }))

async function launch(appid: string, changed = {}): Promise<void> {
  $callapi.mockResolvedValue({ data: { uniid: 'u', version: '1', wgturl: 'https://a.cn/p', icon: 'https://a.cn/i', ...changed } })
  await $launchUniMp(APP, appid, '/pages/a')
}

beforeEach(() => {
  vi.clearAllMocks()
  localStorage.clear()
  // A truthy answer lets each container step succeed, and "done" later turns up as the kept icon.
  // It is set again before each test because some tests make isInstalled or install answer false.
  for (const each of Object.values(container)) each.mockResolvedValue('done')
})

test.each([
  ['nothing has changed', () => launch('a'), 1],
  ['the version is another', () => launch('a', { version: '2' }), 2],
  ['the browser has cleared it away', () => (container.isInstalled.mockResolvedValue(false), launch('a')), 2],
  ['another program has used its place', () => launch('b', { icon: '' }).then(() => launch('a')), 3],
])('a package is installed as often as needed: %s', async (_name, again, installs) => {
  // This first launch already counts as one install. In the last case b takes over the owner
  // record of "u" (2), so a must install again (3); b has no icon and a's kept one is still valid,
  // hence a single keepIcon.
  await launch('a')
  await again()
  expect(container.install).toHaveBeenCalledTimes(installs)
  expect(container.keepIcon).toHaveBeenCalledTimes(1)
  expect(container.open).toHaveBeenLastCalledWith({ id: 'u', path: 'pages/a', extraData: { _from: 'vandr' }, icon: 'done' })
})

// The first reply never arrives, so that launch stays pending for its own page; the launch by APP
// must still get through.
test('a start that another page still waits for hinders none', async () => {
  $callapi.mockReturnValueOnce(new Promise(() => {}))
  void $launchUniMp({ page: createPage({}, { route: 'pages/left', options: {} }) }, 'b', '/pages/b')
  await launch('a')
  expect(container.open).toHaveBeenCalledOnce()
})

test('a removed program is installed anew', async () => {
  await launch('a')
  $removeUniMp('a')
  await launch('a')
  expect(container.install).toHaveBeenCalledTimes(2)
})

// The http address is refused before any download. In the second launch install answers false, and
// since both records are written only after a successful install, both are still empty.
test('a package from an open address is not fetched, and one that fails to install gets no owner', async () => {
  await launch('a', { wgturl: 'http://a.cn/p' })
  expect(container.download).not.toHaveBeenCalled()
  container.install.mockResolvedValue(false)
  await launch('a')
  expect(vi.mocked($toast).mock.calls).toEqual([['更新失败!'], ['安装失败!']])
  expect([getStorage('uni_2_app_u'), getStorage('mp_a_info')]).toEqual(['', ''])
  expect(container.open).not.toHaveBeenCalled()
})
