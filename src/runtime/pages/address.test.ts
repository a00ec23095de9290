/*
 * Checks how addresses are taken apart, and that `parseAddress` gives back what `pageLink` put in.
 */
import { expect, test } from 'vitest'
import { pageLink, parseAddress } from './address'

// "%2541" must end as "%41", since a second decoding would make it "A"; "100%" cannot be decoded
// and stays as it stands.
test.each([
  ['/pages/mall/detail?pid=5', { pid: '5' }],
  ['/pages/a/b?name=红玫瑰&q=100%&plus=a+b', { name: '红玫瑰', q: '100%', plus: 'a+b' }],
  ['/pages/a/b?url=https%3A%2F%2Fx.cn%2F%3Fa%3D1&next=/c?d=1', { url: 'https://x.cn/?a=1', next: '/c?d=1' }],
  ['/pages/a/b?urlb64=YWI/+w==&twice=%2541', { urlb64: 'YWI/+w==', twice: '%41' }],
  ['/pages/utils/video-play?url=https://x.cn/a.mp4#video', { url: 'https://x.cn/a.mp4#video' }],
  ['/pages/a/b?&flag&json={"a":1}', { flag: '', json: '{"a":1}' }],
])('%s is read once and whole', (address, options) => {
  expect(parseAddress(address).options).toEqual(options)
})

test('what a link encodes, the page reads back', () => {
  const options = { name: '花 & 草=?#%', list: '[1,2]' }
  // The path already has a query, so the items join it with "&"; `none` is left out.
  expect(parseAddress(pageLink('/pages/a/b?x=1', { ...options, none: undefined })).options).toEqual({ x: '1', ...options })
})

// A lone surrogate makes `encodeURIComponent` throw; here it comes back as U+FFFD.
test('half a character does not keep a link from being built', () => {
  expect(parseAddress(pageLink('/pages/a/b', { name: '🌹\ud83c' })).options.name).toBe('🌹\ufffd')
})
