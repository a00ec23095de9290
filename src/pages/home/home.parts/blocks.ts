import { ref, shallowRef, type Ref, type ShallowRef } from 'vue'
import { useFirstActions } from '@/services/actions/first-actions'
import { storedZone } from '@/services/api/request'
import { asList } from '@/services/format/list'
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
  getBarrage: () => Promise<void>
  getHourSup: () => Promise<void>
  getIndexPProductMarket: () => Promise<void>
}

/** The blocks of the page with calls of their own. One whose call fails stays as it is. */
export function useBlocks(): Blocks {
  const { $callapi } = useFirstActions()
  const barrageLists = shallowRef<Deal[]>([])
  const supRedPacket = shallowRef<RedPackets>({})
  const dealsKnown = ref(false)
  const hourSup = shallowRef<HourSupplier>()
  const hourSupKnown = ref(false)
  const marketLists = shallowRef<MarketPrices>({})

  async function getBarrage(): Promise<void> {
    const reply = await $callapi('mall/getIndexOrderStatis')
    dealsKnown.value = true
    if (!reply?.data) return
    barrageLists.value = asList(reply.data.items)
    supRedPacket.value = reply.data.redpacket ?? {}
  }

  async function getHourSup(): Promise<void> {
    const reply = await $callapi('mall/getHourSupIndex', { hsups: storedZone().hsups ?? [] })
    hourSupKnown.value = true
    if (reply?.data?.hours) hourSup.value = firstHourSupplier(reply.data.hours)
  }

  async function getIndexPProductMarket(): Promise<void> {
    const reply = await $callapi('mall/getIndexPProductMarket')
    if (reply?.data) marketLists.value = reply.data
  }

  return { barrageLists, supRedPacket, dealsKnown, hourSup, hourSupKnown, marketLists, getBarrage, getHourSup, getIndexPProductMarket }
}
