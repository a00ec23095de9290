/*
 * Checks how incoming records are merged into the shown messages: by id and version, with choices
 * cut out of the text, feedback rows, and suggestions that can be turned.
 */
import { expect, test } from 'vitest'
import type { AssistantMessage } from '@/types/assistant/assistant'
import { mergeMessages, refreshGuesswork, type ShownMessage } from './messages'

const reader = { me: { id: 1 }, message_choices_show_length: 5 }

/**
 * Merges one record at a time into the same array, as if they arrived one after another.
 */
function merged(...records: AssistantMessage[]): ShownMessage[] {
  const messages: ShownMessage[] = []
  for (const record of records) mergeMessages(messages, [record], reader)
  return messages
}

// An equal or higher version replaces the text; a lower or missing one does not. The record with
// id 3 comes second but is expected first, so the order follows the ids.
test.each([
  [undefined, 'kept'],
  [1, 'kept'],
  [2, 'new'],
  [3, 'new'],
])('version %s over version 2 leaves the %s text', (v, content) => {
  const messages = merged({ id: 9, v: 2, content: 'kept' }, { id: 3 }, { id: 9, v, content: 'new' })
  expect(messages).toMatchObject([{ id: 3 }, { id: 9, content }])
})

// A closed block leaves the text even when it has no title, but then forms no group. An unclosed
// one stays in the text as written.
test.each([
  ['选：\n\n```choices 颜色\n- 红\n- 白\n```', '选：', [['颜色', '红', '白']]],
  ['选：\n```choices\n- 红\n```', '选：', []],
  ['```choices 颜色\n- 红', '```choices 颜色\n- 红', []],
])('the choices of %j', (content, rest, groups) => {
  const [message] = merged({ id: 1, content })
  expect(message!.content).toBe(rest)
  expect(message!._choice_groups.map(({ title, items }) => [title, ...items.map(({ value }) => value)])).toEqual(groups)
})

test('an answer that is written anew loses its choices and its feedback row', () => {
  const finished = { id: 1, v: 1, status: 100, content: '```choices 颜色\n- 红\n```' }
  expect(merged(finished)[0]!._feedbacks).toHaveLength(2)
  // The same finished record gets no feedback row once it carries a user.
  expect(merged({ ...finished, user: { id: 1 } })[0]!._feedbacks).toEqual([])
  expect(merged(finished, { id: 1, v: 2, status: 0, content: '' })).toMatchObject([{ _feedbacks: [], _choice_groups: [] }])
})

test('suggestions turn in a circle, and stay turned when their answer comes again', () => {
  const record = { id: 1, v: 1, status: 100, data: { choices: [...'1234567'].map((title) => ({ title })) } }
  const messages = merged(record)
  // Five of the seven titles show at a time. Moving on by five starts at 6 and wraps round after
  // 7, which gives 67123.
  refreshGuesswork(messages[0]!, 5)
  // The same version is merged again, which must not turn the list back to 12345.
  mergeMessages(messages, [record], reader)
  expect(messages[0]!._choices.map(({ title }) => title).join('')).toBe('67123')
})
