/*
 * Feeds records to the certification steps and the timeline and checks that both agree on how far
 * a record has come. The first table varies the review states of a complete record, the second
 * what a record lacks.
 */
import { expect, test } from 'vitest'
import { useSteps } from './steps'
import { redoText, showStatus } from './timeline'

/**
 * Has `worktype` but no `worktype_id`; `take` must derive the id, or step one would count as
 * incomplete.
 */
const one = { id: 1, name: '杨', phone: '138', idcard: '53', areanames: '昆明', address: '斗南', worktype: { id: 2, value: '花店' } }
const two = { storeimages: 'a', suimages: 'b', licenceimages: 'c', idcardimgf: 'd', idcardimgb: 'e', storename: '店', socialcredit: '92' }

// Columns after the states: whether steps one and two may be edited, the button's text, and the
// timeline's icons.
test.each([
  [0, 0, [true, true], '修改', ['tick']],
  [0, 1, [false, false], undefined, ['tick', 'clock']],
  [0, -2, [true, false], '重新认证', ['cross', 'cross']],
  [10, 0, [false, false], undefined, ['tick', 'tick']],
  [-1, 0, [true, true], '重新认证', ['cross', 'cross']],
  [-1, 1, [true, true], '重新认证', ['tick', 'cross']],
])('a whole record of status %i, first review %i', (status, initstatus, editable, button, icons) => {
  const record = { ...one, ...two, status, initstatus }
  const steps = useSteps()
  steps.take(record)
  expect([steps.curStep, steps.isEditOne, steps.isEditTwo]).toEqual([3, ...editable])
  expect(redoText(record)).toBe(button)
  expect(showStatus(record).map(({ icon }) => icon)).toEqual(icons)
})

// A record lacking both steps opens on 2, one lacking only the first on 1. The text '10' must
// count as the number 10.
test.each([
  [{ defaultwork: 2 }, 1, false],
  [{ id: 1, status: 0 }, 2, false],
  [{ ...one, ...two, status: '10' as unknown as number, idcardimgf: '' }, 3, true],
  [{ id: 1, status: 0, ...two }, 1, false],
  [{ ...one, ...two, status: 10, idcardimgb: '' }, 3, true],
])('%j opens on step %i', (record, step, lacksIdcard) => {
  const steps = useSteps()
  steps.take(record)
  expect([steps.curStep, steps.lacksIdcard]).toEqual([step, lacksIdcard])
})
