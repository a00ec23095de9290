import { expect, test, vi } from 'vitest'
import { APP } from '@/runtime/pages'
import { handOver, isOutlived } from '@/runtime/pages/acting'
import { $doing } from '@/services/dialogs/dialogs'
import { $uploadFiles } from './upload'

const { uploadFile } = vi.hoisted(() => ({ uploadFile: vi.fn() }))
vi.mock('@/runtime/files', () => ({ uploadFile }))
vi.mock('@/services/api/api', () => ({ $callapi: async () => ({ data: { action: '/upload', token: 't' } }) }))
vi.mock('@/services/dialogs/dialogs', () => ({ $doing: vi.fn(), $done: vi.fn() }))

test('a page that is left during an upload shows no progress over the one below, and steers nothing afterwards', async () => {
  const page = { gone: false }
  handOver(page)
  uploadFile.mockImplementation(async ({ onProgress }) => {
    await new Promise((resolve) => setTimeout(resolve))
    page.gone = true
    handOver({ gone: false })
    onProgress(50)
    return { data: '[{"url":"a.png"}]' }
  })
  await $uploadFiles(APP, 'blob:a')
  expect(isOutlived()).toBe(true)
  expect($doing).toHaveBeenCalledOnce()
})
