/*
 * Tables of addresses and the app pages they lead to. The first goes through the whole chain of
 * rewriting rules, the second only through the test for the app's own address.
 */
import { expect, test } from 'vitest'
import { $swtichWebUrl, ownPageOf } from './web'

// The digits of an address are joined into one id, so order 12 with item 3 gives 123. An address
// that no rule matches comes back as it went in, apart from an own host.
test.each([
  [`${location.origin}/me/order/12/item/3`, '/pages/me/order/detail?id=123'],
  [location.origin, '/pages/home/home'],
  ['http://172.16.0.9:8000/news/', '/pages/news/list'],
  ['/news/7', '/pages/news/detail?id=7'],
  ['/pages/news/detail?id=5', '/pages/news/detail?id=5'],
  ['https://other.cn/news/7', 'https://other.cn/news/7'],
  ['/mall/#whid=3', '/pages/mall/index?whid=3'],
  ['/mall/?#whid=3', '/pages/mall/index?whid=3'],
  ['/mall/?whid=3#cid=5', '/pages/mall/index?whid=3&cid=5'],
  ['/me/coupon/', '/pages/me/coupon/list'],
  ['/me/coupon/8', '/pages/me/coupon/usercoupondetail?id=8'],
  ['/me/coupon/promotion/8', '/me/coupon/promotion/8'],
  ['/couponpromotion/8', '/pages/me/coupon/couponpromotedetail?id=8'],
  ['/xadmin/login.html', '/xadmin/login.html'],
  ['javascript:B.gotoBigUser()', '/shop/?topclassifyid=100'],
  ['/me/', '/pages/home/me'],
  ['/me', '/me'],
])('%s opens %s', (address, page) => {
  expect($swtichWebUrl(address)).toBe(page)
})

// A bare fragment names a page only when it begins with `/pages/`, so `#top` gives nothing.
test.each([
  [`${location.origin}/?from=singlemessage`, '/pages/home/home'],
  ['/index.html', '/pages/home/home'],
  [`${location.origin}/index.html?a=1#/pages/news/detail?id=5`, '/pages/news/detail?id=5'],
  ['#/pages/news/list', '/pages/news/list'],
  ['#top', undefined],
  ['/h5/index.html', undefined],
  ['https://other.cn/#/pages/news/list', undefined],
])('%s names the page %s of the app', (address, page) => {
  expect(ownPageOf(address)).toBe(page)
})
