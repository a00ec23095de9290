/*
 * Follows a record from its encoded form in the query to what is made of it: the cut title, the
 * WeChat card and the fields of the poster. The records are encoded and read back with
 * `readShared`, so its fallbacks are part of what the tests see.
 */
import { expect, test } from 'vitest'
import { $apiurl, $logo } from '@/services/config/config'
import { $encodeData } from '@/services/format/encode'
import type { ShareData } from '@/types/app/share'
import { cutTitle, posterFields, posterPage, readShared, weChatCard } from './shared'

/**
 * Gives the record a path unless the test brings its own; without one `readShared` returns
 * undefined and the `!` would not hold.
 */
const shared = (record: ShareData) => readShared($encodeData({ path: 'pages/mall/detail?pid=5', ...record }))!.shareData
/**
 * The id 0 stands for nobody signed in, so this name must not reach a poster.
 */
const visitor = { id: 0, icon: null, name: '未登录' }

test('the record is read with its fallbacks, and without the mark of an activity', () => {
  expect(shared({ image: 'https://a/b.jpg' }).imageUrl).toBe('https://a/b.jpg')
  // What follows the mark, here '&a=1', is dropped from the path along with it.
  expect(readShared($encodeData({ path: '/pages/x?tag=$$activity&a=1' }))).toMatchObject({
    shareData: { path: '/pages/x', imageUrl: $logo },
    showQrcode: true,
  })
  // A record without a path and a record that is null both throw while being read, and the catch
  // turns that into undefined.
  for (const data of [undefined, '%%', $encodeData({ title: '无路径' }), $encodeData(null)]) expect(readShared(data)).toBeUndefined()
})

test('long titles are cut', () => {
  // The three dots come on top of the limit: 101 characters become 100 + 3.
  expect([100, 101].map((length) => cutTitle(shared({ title: '花'.repeat(length) })).length)).toEqual([100, 103])
  const onPoster = (title: string) => posterFields(shared({ title }), 'qrcode', '', visitor).title
  expect(['花'.repeat(15), '花'.repeat(16), ''].map(onPoster)).toEqual(['花'.repeat(15), `${'花'.repeat(15)}...`, 'Vandoro'])
})

test('a chat gets a mini-program card, the timeline a link', () => {
  const post = shared({ model: 'SocialInfo', summary: '今日到货', imageUrl: 'https://a/b.jpg' })
  expect(weChatCard(post, '', 'session')).toMatchObject({
    title: '今日到货',
    imageUrl: 'https://a/b.jpg!normal',
    miniProgram: { path: 'pages/mall/detail?pid=5' },
  })
  // What the user has typed goes before the post's own words.
  const link = weChatCard(post, '快来看', 'timeline')
  expect(link).toMatchObject({ title: '快来看', href: `${$apiurl}/pages/mall/detail?pid=5` })
  expect(link.miniProgram).toBeUndefined()
  // An address without 'pages' in it is kept whole.
  expect(weChatCard(shared({ path: 'https://a.cn/x' }), '', 'session').href).toBe('https://a.cn/x')
})

test('a poster names its kind, its page and who shares it', () => {
  expect(posterFields(shared({ model: 'Product' }), 'wxacode', 'c', visitor)).toMatchObject({
    posterkey: 'share:Product:wxacode',
    name: ' ',
  })
  expect(posterFields(shared({}), 'qrcode', 'c', { id: 1, icon: 'i', name: '春' })).toMatchObject({
    posterkey: 'share',
    logo: 'i',
    name: '春',
  })
  expect([shared({}), shared({ path: 'https://a.cn/x' })].map(posterPage)).toEqual(['/pages/mall/detail?pid=5', 'https://a.cn/x'])
})
