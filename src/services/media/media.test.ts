/*
 * Runs $chooseVideo on a picked file of 10 bytes and 70 seconds, with picker, video details and
 * compressor replaced. A cut or a compression shows up as a changed byte count.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { APP } from '@/runtime/pages'
import { $toast } from '@/services/dialogs/dialogs'
import { $chooseVideo } from './media'

/**
 * Hoisted because vi.mock factories are moved above ordinary constants.
 */
const { compressVideo, trimVideo } = vi.hoisted(() => ({ compressVideo: vi.fn(), trimVideo: vi.fn() }))
vi.mock('@/runtime/media/compress-video', () => ({ compressVideo, trimVideo }))
vi.mock('@/runtime/media/pick', () => ({ pickFiles: async () => [new File(['1234567890'], 'a.mp4')] }))
vi.mock('@/runtime/media/video-info', () => ({ videoInfo: async () => ({ duration: 70 }) }))
vi.mock('@/runtime/files', () => ({ keepFile: () => 'blob:a', dropFile: () => {} }))
vi.mock('@/services/device/permission', () => ({ $checkPermission: async () => true }))
vi.mock('@/services/dialogs/dialogs', async (load) => ({ ...(await load<object>()), $doing: vi.fn(), $done: vi.fn(), $toast: vi.fn() }))

beforeEach(() => {
  compressVideo.mockResolvedValue(new File(['12'], 'small.mp4'))
  trimVideo.mockResolvedValue(new File(['123456'], 'short.mp4'))
})

// A size of 6 means cut, a newsize of 2 compressed. From the camera, 70 seconds exceed the default
// of 60, while a maxDuration of 70 just fits. `compress` alone leaves 10 bytes untouched, far
// below LARGE_VIDEO.
test.each([
  ['album', { compress: {} }, 10, undefined],
  ['album', { compressed: true }, 10, 2],
  ['camera', {}, 6, undefined],
  ['camera', { maxDuration: 70 }, 10, undefined],
] as const)('a small video of 70 seconds from the %s with %o has %i bytes', async (source, choice, size, newsize) => {
  expect(await $chooseVideo(APP, { sourceType: [source], ...choice })).toMatchObject({ size, newsize })
})

test('one that is too long and cannot be cut is refused', async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  // 70 seconds exceed 15, so a cut is tried, and its rejection ends in the toast.
  trimVideo.mockRejectedValue(new Error('no encoder'))
  expect(await $chooseVideo(APP, { sourceType: ['camera'], maxDuration: 15 })).toBeUndefined()
  expect($toast).toHaveBeenCalledWith('视频不能超过15秒', 2000)
})
