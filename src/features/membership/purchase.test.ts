/*
 * Runs a purchase through a reload of its offer and checks what reaches `$startPay`. The offer
 * sits in a ref, so replacing it recomputes plans and extras while the user's choices stay.
 */
import { expect, test, vi } from 'vitest'
import { ref } from 'vue'
import type { VipInfo } from '@/types/membership/vip.api'
import { unitPage } from '../../../tests/support/unit-page'
import { usePurchase } from './purchase'

vi.mock('@/services/monitor', () => ({ $monitor: vi.fn() }))

const offer = (): VipInfo => ({
  defaultselected: 2,
  user_vip_prices: [
    { days: 365, price: 365 },
    { days: 90, price: 108, huhua: true },
    { days: 730, price: 658 },
  ],
  vip_relationship: [{ key: 'care', title: '护花' }, { title: '无键' }],
})

test('choices outlast a reload, and only the extras on show are sent', async () => {
  const info = ref(offer())
  const $startPay = vi.fn()
  const purchase = unitPage({ $startPay }).setUp(() => usePurchase({ info: () => info.value, first: 1, afterwards() {} }))
  const sent = async () => (await purchase.buy(), $startPay.mock.lastCall![0].data)
  expect(purchase.selected).toBe(2)

  purchase.selected = 0
  purchase.switches.care = true
  const { user_vip_prices: plans, ...rest } = offer()
  // The new plan shifts the others by one. The choice is kept by title and days, so 365 is still
  // paid, not 39.
  info.value = { ...rest, user_vip_prices: [{ days: 30, price: 39 }, ...plans!] }
  expect(await sent()).toEqual({ invitecode: null, rawvipmoney: 365, tag: { care: { key: true, title: '护花', sendmessage: '' } } })

  // Index 2 is now the 90-day plan, whose `huhua` hides the extras: `tag` is empty though the
  // switch is still on.
  purchase.selected = 2
  expect(await sent()).toEqual({ invitecode: null, rawvipmoney: 108, tag: {} })
})
