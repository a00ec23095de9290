/*
 * Checks which address a picture gets for a size, which cover a media list or a video yields, and
 * which paths count as local. In the table the two sizing functions part ways just for the
 * relative address.
 */
import { expect, test } from 'vitest'
import { $firstImage, $isTempPath, $typeImage, $videoImage, typeServedImage } from './image'

test.each([
  ['https://x.cn/a.jpg!small', 'https://x.cn/a.jpg!box', 'https://x.cn/a.jpg!box'],
  ['https://x.cn/a.mp4?vframe/jpg/offset/1', 'https://x.cn/a.mp4?vframe/jpg/offset/1', 'https://x.cn/a.mp4?vframe/jpg/offset/1'],
  ['/files/a.jpg?type=small', '/files/a.jpg?type=small', '/files/a.jpg?type=box'],
  ['blob:http://x.cn/1-2', 'blob:http://x.cn/1-2', 'blob:http://x.cn/1-2'],
  ['', '', ''],
  [undefined, undefined, undefined],
])('the size "box" of %s', (address, stored, served) => {
  // An old "!small" is cut off before "!box" is added; video frames and blobs pass through
  // untouched.
  expect($typeImage(address, 'box')).toBe(stored)
  expect(typeServedImage(address, 'box')).toBe(served)
})

test('the cover of a media list and of a video', () => {
  expect($firstImage('https://x.cn/a.jpg;https://x.cn/b.jpg', 'box')).toBe('https://x.cn/a.jpg!box')
  // Splitting '' gives [''], so its first entry is '', while null and [] have none.
  expect([$firstImage(''), $firstImage(null), $firstImage([])]).toEqual(['', undefined, undefined])
  expect($videoImage('https://x.cn/a.mp4#video?time=20260305150703')).toBe('https://x.cn/a.mp4?vframe/jpg/offset/1')
})

test('what still has to be uploaded', () => {
  const paths = [
    '',
    'http://tmp/a.jpg',
    'http://x.cn/a.jpg',
    'https://x.cn/a.jpg',
    'blob:http://x.cn/1',
    './static/images/logo.png',
    null,
    5,
  ]
  expect(paths.filter($isTempPath)).toEqual(['http://tmp/a.jpg', 'blob:http://x.cn/1', './static/images/logo.png'])
})
