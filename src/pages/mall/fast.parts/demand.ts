/*
 * Lets the buyer describe a variety by its attributes, finds a match and adds it to the purchase
 * list. A request is built from `pproductid` and `chosen` as they stand when it is sent, so both
 * are set before `load` runs. The answer brings the attribute groups and the match `pres`, and
 * fills in defaults only after a new variety was chosen. `add` needs a match and empties it once
 * answered, so the next demand needs another load.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import { $toast } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { $Loader } from '@/services/loaders'
import { $monitor } from '@/services/monitor'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import type { Demand, DemandEntry, DemandKey, DemandMatch } from '@/types/purchase-list/fast.api'

const ATTRIBUTES = [
  { list: 'levels', key: 'levelid', label: '等级' },
  { list: 'norms', key: 'normid', label: '规格' },
  { list: 'like', key: 'orderby', label: '偏好' },
  { list: 'colors', key: 'colorid', label: '颜色' },
] as const

/**
 * A preference goes by its `key`, the other attributes by `id`, each with the other field in
 * reserve: { id: 3, key: 'a' } gives 'a' for `orderby` and 3 for `levelid`.
 */
export const valueOf = (key: DemandKey, entry: DemandEntry) => (key === 'orderby' ? (entry.key ?? entry.id) : (entry.id ?? entry.key))

/** What the buyer asks for, and what the market has of it. */
export function useDemand(onAdded: () => unknown) {
  const { $query, $send } = usePageActions()
  const pproductid = ref<number>()
  const chosen = ref<Demand>({})
  const pres = shallowRef<DemandMatch>({})
  /** the properties begin anew with the next answer */
  let resets = true

  const offer = $Loader({
    apiname: 'mall/getFastMallProducts',
    param: () => ({ pproductid: pproductid.value, ...chosen.value }),
    onSignedIn: load,
  })
  // Groups without entries drop out, which is why `load` can count on a first entry.
  const groups = computed(() =>
    ATTRIBUTES.map(({ list, ...group }) => ({ ...group, entries: asList(offer.data?.[list]) })).filter(({ entries }) => entries.length),
  )

  let newest = 0

  async function load(): Promise<void> {
    // Answers may come back out of order. Only the latest call may write: if turn 1 is answered
    // after turn 2 has begun, its result is dropped.
    const turn = ++newest
    const data = (await offer.load())?.data
    if (turn !== newest) return
    // the match of other properties must not be added under these
    pres.value = data?.pres ?? {}
    // Without data `resets` stays set, so the defaults are still filled in by a later answer.
    if (!data || !resets) return
    resets = false
    // A default is read under the key with a "d" in front, such as `dlevelid`; where it is missing
    // the first entry is taken.
    for (const { key, entries } of groups.value) chosen.value[key] = data.default?.[`d${key}`] || valueOf(key, entries[0]!)
  }

  function chooseVariety(id: number): Promise<void> {
    pproductid.value = id
    chosen.value = {}
    resets = true
    return load()
  }

  function setAttr(key: DemandKey, entry: DemandEntry): void {
    chosen.value[key] = valueOf(key, entry)
    // A match belongs to the former attributes and is asked for again. While there is none, the
    // choice waits for the next `load`.
    if (pres.value.fkey) void load()
  }

  const add = oneAtATime(async (typed: string) => {
    const { fkey, name, sumstock, avgprice } = pres.value
    if (!fkey || !name) return void $toast('请先设置您的商品分类')
    if (!Number(sumstock) || !Number(avgprice)) return void $toast('当前商品已售罄，请选择其它商品')
    if (!typed.trim()) return void $toast('请先输入采购数量')
    // `Number` takes the text as a whole, so "2.5" and "3x" are refused and not cut down to 2 and
    // 3.
    const wanted = Number(typed)
    if (!Number.isInteger(wanted) || wanted < 1) return void $toast('请输入正确的采购数量')
    if (wanted > sumstock! && !(await $query('当前在售库存小于需求数量，是否全部添加？'))) return
    const filters = { pproductid: pproductid.value, ...chosen.value }
    // At most the stock is added: 50 wanted with 30 on sale sends 30.
    const form = { quantity: Math.min(wanted, sumstock!), filters, ...pres.value, orderby: chosen.value.orderby }
    const reply = await $send('mall/addPurchase', { form, isadd: true }, { onRefused: endDemand })
    if (!reply) return
    endDemand()
    if (reply.data) onAdded()
  })

  /** Any answer ends the demand; only without one can it be sent again. */
  function endDemand(): void {
    pres.value = {}
    void $monitor({ content: '极速下单', name: 'fast' })
  }

  return reactive({ offer, groups, chosen, pres, load, chooseVariety, setAttr, add })
}

export type BuyerDemand = ReturnType<typeof useDemand>
