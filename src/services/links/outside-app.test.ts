/*
 * Checks the download of an installer when another app does not start. The table of packages lives
 * as long as the module, so the launches in the first test build on each other: a failure, two at
 * once, then one that finds the file.
 */
import { expect, test, vi } from 'vitest'
import { downloadFile, saveFile } from '@/runtime/downloads'
import { openOutsideApp } from '@/runtime/outside'
import { APP } from '@/runtime/pages'
import { $msg, $toast } from '@/services/dialogs/dialogs'
import { $launchApp } from './outside-app'

vi.mock('@/services/dialogs/dialogs', () => ({ $doing: vi.fn(), $done: vi.fn(), $msg: vi.fn(), $toast: vi.fn() }))
vi.mock('@/runtime/outside', () => ({ openOutside: vi.fn(), openOutsideApp: vi.fn().mockResolvedValue(false) }))
vi.mock('@/runtime/downloads', () => ({ downloadFile: vi.fn(), saveFile: vi.fn() }))

const app = { android: { uri: 'partner://a', apkurl: 'https://x.cn/partner.apk?v=2', package: 'cn.x' } }

test('the package of a missing app is downloaded once; one that failed is tried again', async () => {
  vi.mocked(downloadFile).mockResolvedValueOnce({ statusCode: 404, file: new Blob() })
  await $launchApp(APP, app)
  expect($msg).toHaveBeenCalledWith('下载更新失败')

  const file = new Blob(['apk'])
  vi.mocked(downloadFile).mockResolvedValue({ statusCode: 200, file })
  // The first launch marks the address before it waits for the download, so the second sees it
  // under way and only shows the note.
  await Promise.all([$launchApp(APP, app), $launchApp(APP, app)])
  expect($toast).toHaveBeenCalledWith('正在下载，请稍后再试!')
  await $launchApp(APP, app)
  // One failed and one successful download; the last launch saves the kept file again, which makes
  // two saves. The name leaves out "?v=2".
  expect(downloadFile).toHaveBeenCalledTimes(2)
  expect(vi.mocked(saveFile).mock.calls).toEqual([
    [file, 'partner.apk'],
    [file, 'partner.apk'],
  ])
})

test('an app that comes to the front needs no package', async () => {
  // The calls counted in the test before would otherwise still be there.
  vi.mocked(downloadFile).mockClear()
  vi.mocked(openOutsideApp).mockResolvedValue(true)
  await $launchApp(APP, app)
  expect(downloadFile).not.toHaveBeenCalled()
})
