/*
 * Checks how taps on needs change a choice, and how markedNeeds turns the result into remarks and
 * a count. Taps run from left to right through toggled, so each starts from the choice that the
 * one before left.
 */
import { expect, test } from 'vitest'
import { markedNeeds } from '@/features/confirm/choose'
import type { SpecialNeed, SpecialNeedsChoice } from '@/types/confirm/delivery'
import { toggled } from './marking'

/**
 * Return types are told apart by key alone, so their value may simply repeat it.
 */
const need = (key: string, value = key): SpecialNeed => ({ id: 1, key, value })

test.each<[SpecialNeedsChoice, SpecialNeed[], SpecialNeedsChoice]>([
  [{ count: 2 }, [need('hcmk', 'a'), need('hcmk', 'b'), need('hcmk', 'a')], { count: 2, hcmk: ['b'] }],
  [{}, [need('wlmk', 'a'), need('wlmk', 'a')], { wlmk: [] }],
  [{ returntype: 'return' }, [need('demotion')], { returntype: 'demotion' }],
  [{ returntype: 'return' }, [need('return')], {}],
])('%o after taps', (choice, taps, expected) => {
  // The strict comparison tells a missing key from an undefined one: a second tap has to remove
  // returntype altogether.
  expect(taps.reduce(toggled, choice)).toStrictEqual(expected)
})

test('what is marked becomes remarks; a group that was not touched keeps its own', () => {
  expect(markedNeeds({ hcmk: ['a', 'b'], wlmk: [], returntype: 'return', other: ['x'] })).toEqual({
    needs: { hcmk: ['a', 'b'], wlmk: [], returntype: 'return', other: ['x'], count: 3 },
    productremark: 'a,b',
    logistpackremark: '',
    returntype: 'return',
  })
  // The old count of 4 is not carried over.
  expect(markedNeeds({ count: 4 })).toEqual({ needs: { count: 0 } })
})
