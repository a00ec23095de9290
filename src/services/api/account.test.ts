/*
 * Pins how `userIn` tells a named user from nobody, which is null, and from a reply that leaves it
 * open, which is undefined.
 */
import { expect, test } from 'vitest'
import { userIn } from './account'

test.each([
  ['no reply', null, undefined],
  ['a refusal for another reason', { code: 500, msg: '系统繁忙' }, undefined],
  ['a record without an id', { code: 0, data: [] }, undefined],
  ['a reply without a record', { code: 0 }, null],
  ['a call to sign in', { code: 1000 }, null],
  ['a record, with no code beside it', { data: { id: 5 } }, { id: 5 }],
])('whom %s names', (_what, reply, user) => {
  expect(userIn(reply as never, true)).toEqual(user)
})
