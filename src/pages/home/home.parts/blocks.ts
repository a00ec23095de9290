/*
 * Loads the deals, the hour supplier and the market prices of the home page, each by its own call,
 * and hands them out as refs. The first two go through $Loader, whose hooks also mark them as
 * known; the prices are fetched directly. The caller starts each load, and forgetZone() clears
 * what depends on the zone.
 */
import { ref, shallowRef, type Ref, type ShallowRef } from 'vue'
import { useFirstActions } from '@/services/actions/first-actions'
import { storedZone } from '@/services/api/request'
import { asList } from '@/services/format/list'
import { $Loader } from '@/services/loaders'
import type { Deal, HourSupplier, MarketPrices, RedPackets } from '@/types/home/home'
import { firstHourSupplier } from './arrange'

interface Blocks {
  barrageLists: ShallowRef<Deal[]>
  supRedPacket: ShallowRef<RedPackets>
  /** whether there are deals to show is known */
  dealsKnown: Ref<boolean>
  hourSup: ShallowRef<HourSupplier | undefined>
  hourSupKnown: Ref<boolean>
  marketLists: ShallowRef<MarketPrices>
  getBarrage: () => Promise<unknown>
  getHourSup: () => Promise<unknown>
  getIndexPProductMarket: () => Promise<void>
  /** takes away what belongs to the zone */
  forgetZone: () => void
}

/** The blocks of the page with calls of their own. One whose call fails stays as it is. */
export function useBlocks(): Blocks {
  const { $callapi } = useFirstActions()
  // Shallow refs follow only a new value, not changes inside it, so a reply must replace the whole
  // list or object.
  const barrageLists = shallowRef<Deal[]>([])
  const supRedPacket = shallowRef<RedPackets>({})
  const dealsKnown = ref(false)
  const hourSup = shallowRef<HourSupplier>()
  const hourSupKnown = ref(false)
  const marketLists = shallowRef<MarketPrices>({})

  const deals = $Loader({
    apiname: 'mall/getIndexOrderStatis',
    showLoadding: false,
    onLoaded: () => (dealsKnown.value = true),
    loaded(reply) {
      if (!reply?.data) return
      barrageLists.value = asList(reply.data.items)
      supRedPacket.value = reply.data.redpacket ?? {}
    },
  })

  const hours = $Loader({
    apiname: 'mall/getHourSupIndex',
    // A function rather than a value, so that the zone need not be settled when the loader is
    // made.
    param: () => ({ hsups: storedZone().hsups ?? [] }),
    showLoadding: false,
    // asked anew with the index data: another zone has other suppliers
    stays: true,
    onLoaded: () => (hourSupKnown.value = true),
    loaded(reply) {
      // A reply without hours keeps the supplier from before; an empty list still passes and sets
      // it to undefined.
      if (reply?.data?.hours) hourSup.value = firstHourSupplier(reply.data.hours)
    },
  })

  async function getIndexPProductMarket(): Promise<void> {
    const reply = await $callapi('mall/getIndexPProductMarket')
    if (reply?.data) marketLists.value = reply.data
  }

  // Deals and market prices are left as they are.
  function forgetZone(): void {
    hourSup.value = undefined
    hourSupKnown.value = false
  }

  return {
    barrageLists,
    supRedPacket,
    dealsKnown,
    hourSup,
    hourSupKnown,
    marketLists,
    getBarrage: () => deals.load(),
    getHourSup: () => hours.load(),
    getIndexPProductMarket,
    forgetZone,
  }
}
