/*
 * Checks the sorting of a product list and the words and marks shown on its rows. Each case builds
 * only the product fields it needs through `product`, which fills in the rest.
 */
import { expect, test } from 'vitest'
import type { Product } from '@/types/product/product'
import { nameWithoutBrand } from '../name'
import { tagsOf } from '../product-tags'
import { salesText } from '../product-words'
import { videoMarksOf } from '../video-marks'
import { sortProducts } from './sort-products'

const product = (fields: Partial<Product>) => ({ id: 1, name: '', price: 0, ...fields }) as Product

// Products 1 and 3 both cost 9 and keep their order in both directions. Supplier names count by
// their first character only, so 云上 and 云花 are equal, and 阳 has the higher code. The empty key
// stands for the case in which an unknown key throws and leaves the list untouched.
test.each([
  ['price', [2, 1, 3]],
  ['-price', [1, 3, 2]],
  ['', [1, 2, 3]],
  ['-suppliername', [2, 1, 3]],
  ['-level', [3, 2, 1]],
  ['supplier__ordering', [1, 2, 3]],
])('by "%s" the products come as %j; equal ones keep their places', (orderby, ids) => {
  const level = (value: string) => ({ level: { id: 1, value } })
  const list = [
    product({ id: 1, price: 9, supplier: { id: 1, name: '云上' }, attribute: level('A') }),
    product({ id: 2, price: '3.5' as never, supplier: { id: 2, name: '阳光' }, attribute: level('B') }),
    product({ id: 3, price: 9, supplier: { id: 3, name: '云花' }, attribute: level('O') }),
  ]
  if (orderby) sortProducts(list, orderby)
  else expect(() => sortProducts(list, '-colour')).toThrow('未知的排序colour')
  expect(list.map(({ id }) => id)).toEqual(ids)
})

// The "+" in the brand "A+" must be taken literally, and the brackets around the brand go with it.
// A brand that the name does not contain changes nothing.
test.each([
  ['云花优选牌 卡罗拉', '云花优选', '卡罗拉'],
  ['雪山(A+ 牌) 大花', 'A+', '雪山大花'],
  ['雪山', '', '雪山'],
  ['雪山', '别家', '雪山'],
])('"%s" of the brand "%s" is called "%s"', (name, brand, called) => expect(nameWithoutBrand({ name, brand })).toBe(called))

// Exactly 10,000 is still written out; the unit starts above it, with one decimal.
test('large sales are told in units of ten thousand', () =>
  expect([undefined, 10_000, 10_001, 12_345].map(salesText)).toEqual(['0', '10000', '1.0万', '1.2万']))

test('tags tell of product, seller and promotions, each once', () => {
  const supplier = { id: 1, name: '', brands: '[质],[基地]', is_flag_quality: true }
  const promoted = product({
    productbrands: '[平台精选],,促销商品',
    supplier,
    freefillable: true,
    freefill: [{ quantity: 20, freequantity: 1 }],
    bulkable: true,
    bulk: [],
  })
  // The empty entry between the commas gives no tag, nor does `bulkable` with an empty `bulk`. 质
  // appears once although `brands` names it and `is_flag_quality` is set too.
  expect(tagsOf(promoted).map(({ text }) => text)).toEqual(['平台精选', '促销商品', '质', '基地', '满20赠1'])
  expect(tagsOf(product({}))).toEqual([])
})

test('who shot a video and when is told for a day', () => {
  const stamp = (hoursAgo: number) => {
    // `toISOString` writes UTC, while the time in a video's address is read as local time. Taking
    // off the offset makes the digits local: at UTC+8 the offset is -480 minutes, which adds eight
    // hours.
    const date = new Date(Date.now() - hoursAgo * 3_600_000 - date0.getTimezoneOffset() * 60_000)
    return date.toISOString().replace(/\D/g, '').slice(0, 14)
  }
  const date0 = new Date()
  const marks = (video: string, productbrands = '') => videoMarksOf(product({ video, productbrands }), { 'seen.mp4': true })
  const fresh = stamp(23)
  expect(marks(`https://m/live/sup/seen.mp4#video?time=${fresh}`)).toEqual({
    isWatched: true,
    label: '花农实拍',
    shotAt: `${fresh.slice(4, 6)}.${fresh.slice(6, 8)} ${fresh.slice(8, 10)}:${fresh.slice(10, 12)}`,
  })
  expect(marks(`https://m/live/new.mp4#video?time=${fresh}`, '[先检后卖]')).toMatchObject({ isWatched: false, label: '先检后卖实拍' })
  // At 25 hours the day is over, so label and time are empty although the address has
  // `/live/sup/`.
  expect(marks(`https://m/live/sup/new.mp4#video?time=${stamp(25)}`)).toEqual({ isWatched: false, label: '', shotAt: '' })
})
