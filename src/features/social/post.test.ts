/*
 * Checks how members' texts are masked and split into topics, and how typed prices are cut.
 */
import { expect, test } from 'vitest'
import { cutPrice } from './post-rules'
import { getContent, maskSensitive, withoutPictographs } from './post-text'

test.each([
  ['电话13812345678找我', '电话138***5678找我'],
  ['写信给 a.b@mail.example.cn 吧', '写信给 *** 吧'],
  ['floristA', 'fl***tA'],
  ['roses', 'roses'],
  [null, ''],
])('%s is shown as %s', (text, masked) => expect(maskSensitive(text)).toBe(masked))

test.each([
  ['#ab cd', ['*#ab', 'cd']],
  ['看#玫瑰，真美#花', ['看', '*#玫瑰', '真美', '*#花']],
  ['#甲#乙', ['*#甲', '乙']],
  ['花'.repeat(70), [`${'花'.repeat(60)}...`]],
])('topics of %s', (text, segments) => expect(getContent(text).map((each) => (each.isTopic ? '*' : '') + each.text)).toEqual(segments))

test('a price is cut as decimal text', () =>
  expect(['19.99', 12.345, '', 'x', '-3', ' 1.1 '].map(cutPrice)).toEqual([19.99, 12.34, 0, 0, 0, 1.1]))

test('pictographs are left out of a comment', () => expect(withoutPictographs('好🌹看😀🚀')).toBe('好看'))
