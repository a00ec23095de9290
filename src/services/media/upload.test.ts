/*
 * Runs $uploadFiles with real pages and dialogs, and leaves the page while its upload is under
 * way.
 */
import { expect, test, vi } from 'vitest'
import { installPages, navigateBack, navigateTo, reLaunch, topPage } from '@/runtime/pages'
import { $uploadFiles } from './upload'

const { uploadFile, showToast } = vi.hoisted(() => ({ uploadFile: vi.fn(), showToast: vi.fn() }))
vi.mock('@/runtime/files', () => ({ uploadFile }))
// Without an `action` the upload would fail before uploadFile is called.
vi.mock('@/services/api/api', () => ({ $callapi: async () => ({ data: { action: '/upload', token: 't' } }) }))
vi.mock('vant', async (load) => ({ ...(await load<object>()), showToast }))

test('a page that is left during an upload shows no progress over the one below', async () => {
  installPages({ 'pages/a': {}, 'pages/b': {} }, {}, () => {})
  await reLaunch('/pages/a')
  await navigateTo('/pages/b')
  uploadFile.mockImplementation(async ({ onProgress }) => {
    navigateBack()
    onProgress(50)
    // The record needs a `url`, or the upload would count as failed.
    return { data: '[{"url":"a.png"}]' }
  })
  await $uploadFiles({ page: topPage.value! }, 'blob:a')
  // Only the start is shown; the 50% came after navigateBack.
  expect(showToast.mock.calls.map(([{ message }]) => message)).toEqual(['正在上传...'])
})
