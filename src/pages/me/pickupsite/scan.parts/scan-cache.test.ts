/*
 * Checks the pruning of stored scans against a fixed clock.
 */
import { expect, test, vi } from 'vitest'
import { keepScans, pruneScans, scansOf } from './scan-cache'

test('the scans of a day are kept for thirty days', () => {
  // The limit falls on 31 May, 02:00 UTC; that day counts from midnight UTC and so drops out.
  vi.setSystemTime('2024-06-30T10:00+08:00')
  keepScans('2024-05-31', ['a'])
  keepScans('2024-06-01', ['b'])
  pruneScans()
  expect([scansOf('2024-05-31'), scansOf('2024-06-01')]).toEqual([undefined, ['b']])
  vi.useRealTimers()
})
