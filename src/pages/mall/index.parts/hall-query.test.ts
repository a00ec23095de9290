/*
 * Sets up a query in a zone with one hsups entry, switches hours on, then stores a zone without
 * entries and calls takeZone, after which the hours key must be gone.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { setStorage } from '@/runtime/storage'
import { useHallQuery } from './hall-query'

test('delivery within the hour is no longer asked for in a zone that has none', () => {
  setActivePinia(createPinia())
  setStorage('zoneinfo', { zrid: 1, hsups: [15] })
  const query = useHallQuery({})
  query.hours.value = true
  expect(query.param.value).toMatchObject({ hours: true, hsups: [15] })
  setStorage('zoneinfo', { zrid: 2, hsups: [] })
  query.takeZone()
  expect(query.param.value).not.toHaveProperty('hours')
})
