/*
 * Checks which bracketed names in a text become faces, and what becomes of an unreadable card.
 */
import { expect, test } from 'vitest'
import { lineOf, segmentsOf } from './content'

test('only a known name in closed brackets is a face', () => {
  expect(segmentsOf('好[微笑][没有]<b>[微笑', new Map([['微笑', 'smile.svg']]))).toEqual([
    { text: '好' },
    { text: '[微笑]', face: 'smile.svg' },
    { text: '[没有]' },
    { text: '<b>[微笑' },
  ])
})

// The last two are valid JSON but hold no object.
test.each(['{"title"', 'null', '5'])('a card that holds %s becomes a text that says so', (content) => {
  expect(lineOf({ id: 1, room_id: 1, type: 50, content })).toMatchObject({ type: 0, content: '消息错误！' })
})
