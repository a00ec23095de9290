/*
 * Checks that `ofOneKind` drops repeats and foreign kinds, and reports only the latter as mixed.
 */
import { expect, test } from 'vitest'
import { ofOneKind } from './attach'

const flower = (id: number) => ({ id, supplier: { id: 1, name: '' } })
const supply = (id: number) => ({ id, shopseller: { id: 1 } })

// Product 9 has no kind, so it stays; flower 1 then sets the kind and supply 2 goes.
test.each([
  [[flower(1), flower(2), flower(1)], [1, 2], false],
  [[{ id: 9 }, flower(1), supply(2), flower(3)], [9, 1, 3], true],
])('products are attached once, and of one kind', (products, ids, isMixed) => {
  const { kept, mixed } = ofOneKind(products)
  expect([kept.map(({ id }) => id), mixed]).toEqual([ids, isMixed])
})
