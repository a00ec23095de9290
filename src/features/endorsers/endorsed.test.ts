/*
 * Checks the price, stock, income, video and sharing helpers of endorsed products, mostly against
 * one sample product with two price tiers.
 */
import { expect, test } from 'vitest'
import { parseAddress } from '@/runtime/pages'
import type { CollectProduct } from '@/types/collect/collect'
import { incomeRule, shareOf, stockLeft, unitPrice, videoOf } from './endorsed'

const rose: CollectProduct = {
  id: 812,
  name: '卡罗拉',
  firstimg: 'https://x/rose.jpg',
  stock: 30,
  rawstock: 100,
  sellprice: 10,
  bulkpickprice: 9,
  bulkset: [
    { quantity: 10, price: 9.5 },
    { quantity: 20, price: 9 },
  ],
}

test('the last tier reached gives the price', () => {
  // Quantities 1 and 5 reach no tier and cost the plain 10; the text '25' is compared as a number.
  expect([1, 10, '25', 5].map((quantity) => unitPrice(rose, quantity))).toEqual([10, 9.5, 9, 10])
})

test('a quarter of the stock or less is scarce', () => {
  // Of 100 bundles, 25 is exactly a quarter and already scarce.
  expect([30, 25, 0].map((stock) => stockLeft({ ...rose, stock }).scarce)).toEqual([false, true, true])
})

test('the rate goes before the amount a bundle', () => {
  // The first rule has both values and shows the rate; the last has neither and stays empty.
  const rules = [
    [5, 0.3],
    [0, 0.3],
    [0, 0],
  ].map(([finalinrate, finalincomequantity]) => incomeRule({ id: 1, finalinrate, finalincomequantity }))
  expect(rules).toEqual(['5%', '￥0.3/每扎', ''])
})

test('a video gets its mark once', () => {
  expect(['None', '', 'a.mp4', 'a.mp4#video'].map((video) => videoOf({ video }))).toEqual(['', '', 'a.mp4#video', 'a.mp4#video'])
})

test('no title can break the shared link', () => {
  const share = shareOf({ id: 57, title: '玫瑰&id=9 100%#1', collectproduct: rose }, 3)
  // Unencoded, the & and # in the title would split or end the query.
  expect(parseAddress(share.path!).options).toEqual({ title: '玫瑰&id=9 100%#1', id: '57', _promote_user_id: '3' })
  expect(share).toMatchObject({ title: '玫瑰&id=9 100%#1 ￥9.0～10.0', imageUrl: 'https://x/rose.jpg!normal' })
})
