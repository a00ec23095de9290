/*
 * Checks the ticking of labels on two big orders that share the code "b", from the codes already
 * scanned to a tick taken back.
 */
import { expect, test } from 'vitest'
import { Tally } from './tally'

const line = (id: number, barcodes: string[]) => ({ id, name: '', attribute: '', quantity: barcodes.length, barcodes })

test('a label counts once, on every line that carries it, and again after its tick was taken back', () => {
  const tally = new Tally([{ items: [line(1, ['a', 'b']), line(2, ['c'])] }, { items: [line(3, ['b'])] }], ['a', 'elsewhere'])
  expect(tally.shown(false).map(({ items }) => items.map(({ id }) => id))).toEqual([[1]])
  expect(['a', 'b', 'b', 'B'].map((code) => tally.tick(code))).toEqual(['repeated', 'counted', 'repeated', 'unknown'])
  expect([tally.bundles, tally.scanned]).toEqual([4, 3])
  tally.untick('b')
  tally.untick('b')
  expect(tally.lines.map(({ scannum }) => scannum)).toEqual([1, 0, 0])
  expect(tally.tick('b')).toBe('counted')
})
