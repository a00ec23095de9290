/*
 * Checks that equal products merge into one row, and that merging leaves its input alone.
 */
import { expect, test } from 'vitest'
import type { Product } from '@/types/product/product'
import { dealProducts } from './merge-stock'

const product = (id: number, stock: number, level: number, norm: number) =>
  ({ id, stock, attribute: { level: { id: level }, norm: { id: norm } } }) as Product

test("sellers' products of one grade, norm and maturity are one row, however often they are shown", () => {
  const products = [product(1, 30, 1, 12), product(2, 7, 11, 2), product(3, 20, 1, 12)]
  // The result is dropped on purpose: if this call wrote 50 into the first product, the next would
  // give 70.
  dealProducts(products)
  expect(dealProducts(products)).toMatchObject([
    { id: 1, stock: 50 },
    { id: 2, stock: 7 },
  ])
})
