/*
 * Pins the exact remark texts, separators included, and the order in which a drop-ship order is
 * found incomplete.
 */
import { expect, test } from 'vitest'
import { addedRemark, composeRemark, dropShipBlock } from './remark'

// An empty wish still leaves its "$", so "x" alone ends in three: one for each wish and the
// closing one.
test.each([
  ['', '', '', ''],
  ['x', '', '', 'x$$$'],
  ['', 'a,b', '', '$花材备注:a,b$$'],
  ['x', 'P', 'L', 'x$花材备注:P$物流打包备注:L$'],
])('remark "%s" with wishes "%s" and "%s"', (remark, productremark, logistpackremark, text) => {
  expect(composeRemark({ remark, productremark, logistpackremark })).toBe(text)
})

test('a remark is added to an order that does not have it yet', () => {
  // "早点" is already part of "请早点发", so nothing is added.
  expect([addedRemark('不要打刺', '请早点发'), addedRemark('早点', '请早点发'), addedRemark('早点', '')]).toEqual(['不要打刺,', '', ''])
})

test('a drop-ship order names who gets the goods, and how', () => {
  const who = { sendthirdpeople: '王五', sendthirdphone: '138' }
  expect(dropShipBlock({ sendthirdpeople: '王五' })).toEqual({ error: '必须填写代发人信息和电话' })
  expect(dropShipBlock({ ...who, sendthirdtype: 'sendthirdplatform' })).toEqual({ error: '选择平台代送给代发人，必须填写地址' })
  // Without an address its label stays, followed directly by the next one.
  expect(dropShipBlock({ ...who, sendthirdtype: 'sendthirdself' })).toEqual({
    block: '【代发人：王五;代发人电话：138;送达地址：代发人提货方式：自提】',
  })
  expect(dropShipBlock({ ...who, sendthirdtype: '' })).toEqual({ error: '请在物流方式中选择代发的送达方式' })
})
