/*
 * Checks the parsing of answers into lines, spacers and tables, the column widths, and the hiding
 * of a half-written bold mark.
 */
import { expect, test } from 'vitest'
import { asFarAsWritten, parseContent } from './answer-text'

// In 375 px a table has 323. Two columns of 45 are scaled to 161 each, and the pixel left over
// goes to the first. The six columns add up to 365 and keep their own widths.
test.each([
  ['|品种|价格|\n| --- | --- |\n|玫瑰|3.5|', [162, 161]],
  ['|品种|颜色|等级|长度|价格|库存|\n|红玫瑰卡罗拉|红色|A级|60cm|3.5元/支|1200|', [109, 45, 45, 45, 76, 45]],
])('the columns of %j', (text, widths) => expect(parseContent(text, 375)).toMatchObject([{ widths, rows: { length: 2 } }]))

test('rows have the cells of their header, and an empty line ends a table', () => {
  const cell = (text: string) => [{ text, bold: false }]
  expect(parseContent('|a|b|\n|1|\n|1|2|3|\n\n|c|')).toMatchObject([
    {
      rows: [
        [cell('a'), cell('b')],
        [cell('1'), []],
        [cell('1'), cell('2')],
      ],
    },
    { kind: 'spacer' },
    { rows: [[cell('c')]] },
  ])
})

test.each([
  ['### 推荐', true, [['推荐', true]]],
  ['- 红玫瑰', true, [['- 红玫瑰', false]]],
  [
    '<i>**A级** **',
    false,
    [
      ['<i>', false],
      ['A级', true],
      [' **', false],
    ],
  ],
])('the line %j', (line, large, spans) => {
  expect(parseContent(line)).toEqual([{ kind: 'line', large, spans: spans.map(([text, bold]) => ({ text, bold })) }])
})

// In the first case the closed pair on the earlier line stays as it is.
test.each([
  ['**款**\n每扎 **7.5', '**款**\n每扎 7.5'],
  ['每扎 **7.5** 元', '每扎 **7.5** 元'],
])('%j shows no mark without its other half while it is written', (text, shown) => expect(asFarAsWritten(text)).toBe(shown))
