/*
 * Runs article bodies and shared texts through the real functions, on records that hold little
 * more than the fields a case needs. Most bodies are compared as exact text, links by a pattern,
 * since the placeholder's address depends on the document's base.
 */
import { expect, test } from 'vitest'
import type { News } from '@/types/news/news'
import { articleBody, articleShare } from './article'

const record = (fields: Partial<News>): News => ({ id: 7, tag: 'news', title: '行情', ...fields })
const body = (detail: string) => articleBody(record({ detail }))
const linkTo = (source: string, width: string, height: string) =>
  expect.stringMatching(
    new RegExp(`^<a href=${source}><img src="http[^"]+/embedded.svg" alt="[^"]+" width=${width} height=${height}></a>$`),
  )

// The last two frames come back unchanged: in one no blank follows the address, so no source is
// read from it; the other spans a line break, which `.` in the frame pattern does not match.
test.each([
  ['the entity of a quotation mark is decoded whole', '他说&quot;好&quot;', '他说"好"'],
  [
    'inside a tag it does not end the value',
    '<p style="font-family:&quot;宋体&quot;">花</p>',
    '<p style="font-family:&quot;宋体&quot;">花</p>',
  ],
  [
    'a frame becomes a link of its size',
    '<iframe width="300" height="150" src="https://v.cn/1" allow></iframe>',
    linkTo('"https://v.cn/1"', '"300"', '"150"'),
  ],
  ['without a size it gets one', '<iframe src="https://v.cn/1" allow></iframe>', linkTo('"https://v.cn/1"', '"90%"', '"200px"')],
  [
    'an address without a scheme is a web address',
    '<iframe src="//v.cn/1" allow></iframe>',
    linkTo('"https://v.cn/1"', '"90%"', '"200px"'),
  ],
  ['no blank after the address', '<iframe src="https://v.cn/1"></iframe>', '<iframe src="https://v.cn/1"></iframe>'],
  ['a frame over two lines', '<iframe src="https://v.cn/1" allow>\n</iframe>', '<iframe src="https://v.cn/1" allow>\n</iframe>'],
])('%s', (_what, detail, shown) => {
  expect(body(detail)).toEqual(shown)
})

test('a shared text tells its intro, else how it begins', () => {
  expect(articleShare(record({ intro: '第二版', detail: '<p>正文</p>' })).content).toBe('第二版')
  // Tag and blank go before the cut, so the text is exactly the first 100 of the 120 characters.
  expect(articleShare(record({ detail: `<p class="a"> ${'花'.repeat(120)}</p>` })).content).toBe('花'.repeat(100))
  expect(articleShare(record({})).content).toBe('')
})
