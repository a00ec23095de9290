import { shallowRef } from 'vue'
import { announce } from '@/features/scan-check/codes'
import { isListed } from '@/features/scan-check/listed'
import { Tally } from '@/features/scan-check/tally'
import { usePageActions } from '@/services/actions/page-actions'
import { $getStorage, $removeStorage, $setStorage } from '@/services/device/storage'
import { $msg } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { $Loader } from '@/services/loaders'
import type { ScanBigOrder } from '@/types/scan-check/scan-check'
import type { ScanScope } from '@/types/scan-check/scan-check.api'

/** Earlier versions kept scans on the device; the server keeps them now. */
function thinOldScans(): void {
  $removeStorage('userbigorder_scan')
  const kept = Object.entries($getStorage<object>('userbigorder_scan_1') || {})
  if (kept.length >= 3) $setStorage('userbigorder_scan_1', Object.fromEntries(kept.slice(1)))
}

/** The labels of the big orders in scope, ticked off here at once and then on the server. */
export function useCheck(scope: ScanScope) {
  const { $callapi } = usePageActions()
  const tally = shallowRef(new Tally<ScanBigOrder>())
  /** ticks that the reply to a load may not know yet: those still being reported, and those made since it was asked for */
  const reporting = new Set<string>()
  let recent = new Set<string>()
  /** labels that were read before the list stood: it may know them already, from this very reading */
  const early = new Set<string>()

  const orders = $Loader({
    apiname: 'user/getOrderScan',
    param: scope,
    loaded(reply) {
      if (!reply?.data?.items) return
      const bigorders = asList(reply.data.items).map((big) => ({
        ...big,
        items: asList(big.items).map((line) => ({ ...line, barcodes: asList(line.barcodes) })),
      }))
      const scanned = [...asList(reply.data.scancodes), ...recent]
      tally.value = new Tally(
        bigorders,
        scanned.filter((code) => !early.has(code)),
      )
    },
  })

  async function initData(): Promise<void> {
    thinOldScans()
    recent = new Set(reporting)
    if (scope.boid || scope.date) await orders.load()
  }

  async function doOrder(code: string): Promise<void> {
    const report = $callapi('user/updateOrderScan', { code })
    if (!orders.data) early.add(code)
    const listed = await isListed(orders, initData)
    early.delete(code)
    if (!listed) return
    const outcome = tally.value.tick(code)
    announce(outcome, $msg)
    if (outcome !== 'counted') return
    reporting.add(code)
    recent.add(code)
    const reply = await report
    reporting.delete(code)
    if (reply) return
    // the server has not heard of it: it has to be scanned again
    recent.delete(code)
    tally.value.untick(code)
  }

  return { tally, orders, initData, doOrder }
}
