/*
 * Keeps the goods, ticks, coupons, quantities and totals of a purchase list in step with the
 * server's answers. A load first sends waiting quantity steps, then fetches the station and hands
 * the data to take, which replaces the goods and prunes the ticks before unsellable lines and
 * outdated coupons go. Quantities reports each answered change to onSettled, which moves the line
 * to the end of its supplier's ticks and loads again after a lost answer. Totals, fee and isAll
 * are computed from goods and selection, so handlers only assign those refs.
 */
import { computed, markRaw, reactive, ref } from 'vue'
import { onHide } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { cartWritesDone } from '@/services/api/cart-writes'
import { asList } from '@/services/format/list'
import { $monitor, $monitorobjs } from '@/services/monitor'
import { useUserStore } from '@/store/user'
import type { CartData, CartGroup, CartLine, PlatformProrder, StationTab } from '@/types/purchase-list/cart'
import { useCoupons } from './coupons'
import { goodsFrom } from './goods'
import { useNotice } from './notice'
import { Quantities, type Outcome } from './quantities'
import * as sets from './selection'
import type { Station, StationId } from './station'
import { isSame, tabsFor } from './tabs'
import { shortFee, totalsOf } from './totals'

type Rules = Pick<CartData, 'zdata' | 'acrule'>

const noGoods = (): sets.Goods => ({ groups: [], platform: [] })

/** The purchase list of one sub-station at a time: what stands on it, what is ticked, and what that comes to. */
export function usePurchaseList(station: Station, firstWhid: StationId = '') {
  const actions = usePageActions()
  const { $doing, $done } = actions
  const store = useUserStore()
  const whid = ref(firstWhid)
  const tabs = ref<StationTab[]>([])
  const goods = ref(noGoods())
  const rules = ref<Rules>({})
  const selection = ref(sets.nothing())
  const isEdit = ref(false)
  const loading = ref(true)
  const failed = ref(false)
  /** an answer got lost: the server may hold something else than the page shows */
  const isDoubtful = ref(false)
  const notice = reactive(useNotice(station.noticeKey))
  // Raw, so that the reactive object returned at the end does not wrap the instance and its map of
  // writes. What the page shows changes through the lines, which come from goods.
  const quantities = markRaw(new Quantities(actions, onSettled, dropCoupon))

  const totals = computed(() => totalsOf(goods.value, selection.value))
  const coupons = reactive(useCoupons(selection, totals))
  const fee = computed(() => shortFee(rules.value.zdata, totals.value))
  // While editing, sold-out lines can be ticked too. Otherwise a supplier without a sellable line
  // is left out whole, even one with earlier paid goods.
  const selectable = computed(() => {
    const all = sets.everything(goods.value)
    return isEdit.value ? all : sets.withoutUnsellable(all, goods.value)
  })
  // The check for emptiness is needed because covers is true for an empty selection when nothing
  // can be selected.
  const isAll = computed(() => !sets.isEmpty(selection.value) && sets.covers(selection.value, selectable.value))

  // The number of the latest load. With two loads running, the first finds turn 1 against newest 2
  // and stops, leaving the flags and the overlay to the second.
  let newest = 0
  // Shared by all loads, so a quiet load that overtakes a covering one still takes the overlay
  // away.
  let isCovered = false

  /**
   * Loads the current sub-station. What was ticked stays so; where nothing was, everything is, unless `keepsNone`.
   */
  async function load({ keepsNone = false, quiet = false } = {}): Promise<void> {
    const turn = ++newest
    loading.value = true
    if (!quiet) {
      $doing()
      isCovered = true
    }
    // Before the wait, so that these writes are among those waited for and the fetched list
    // already contains them.
    quantities.sendSteps()
    await cartWritesDone()
    const { sent } = quantities
    const reply = await station.load(actions, whid.value || null)
    if (turn !== newest) return
    // the reply may be older than a quantity that was sent meanwhile
    if (quantities.sent !== sent) return load({ keepsNone, quiet })
    loading.value = false
    if (isCovered) $done()
    isCovered = false
    void $monitor({ content: '全选' })
    const data = reply?.data
    failed.value = !data
    // After a failed load the goods stay on the page, except at a station with zrid, whose list is
    // emptied.
    if (data) take(data)
    else if (station.zrid) goods.value = noGoods()
    tabs.value = tabsFor(tabs.value, store.user.lockwhid?.id)
    if (sets.isEmpty(selection.value) && !keepsNone) selection.value = selectable.value
    dropUnsellable()
    coupons.dropOutdated(goods.value.groups)
  }

  function take(data: CartData): void {
    isDoubtful.value = false
    tabs.value = asList(data.warehouses).filter(({ wh }) => !!wh)
    // The answer may name another station than the one held here. This has to be compared before
    // whid is overwritten, or ticks of the old station would be carried over.
    if (!isSame(data.whid, whid.value)) selection.value = sets.nothing()
    whid.value = data.whid ?? whid.value
    goods.value = goodsFrom(data)
    // Runs on the lines as goods holds them, so that quantities not sent yet are written into the
    // new lines and later answers reach the page.
    quantities.adopt(goods.value.groups.flatMap(({ items }) => items))
    selection.value = sets.stillListed(selection.value, goods.value)
    rules.value = data
    notice.take(data.zoneremark, data.showzoneremark)
  }

  /** Another sub-station begins without the goods of the last one, also when it cannot be loaded. */
  function showStation(id: StationId): Promise<void> {
    // Choosing the current station again only reloads it, and its ticks stay.
    if (!isSame(id, whid.value)) {
      whid.value = id
      goods.value = noGoods()
      selection.value = sets.nothing()
    }
    void $monitor({ content: `选择分站 ${id}`, id })
    return load()
  }

  function dropUnsellable(): void {
    if (isEdit.value) return
    const kept = sets.withoutUnsellable(selection.value, goods.value)
    for (const { id, lines } of selection.value.groups) {
      if (kept.groups.find((group) => group.id === id)?.lines.length !== lines.length) coupons.drop(id)
    }
    selection.value = kept
  }

  const isOpen = (group: CartGroup) => isEdit.value || sets.isTrading(group)

  function toggleGroup(group: CartGroup): void {
    // A supplier that has stopped trading can still be unticked, but not ticked anew outside edit
    // mode.
    if (!sets.chosenOf(selection.value, group) && !isOpen(group)) return
    selection.value = sets.toggleGroup(selection.value, group)
    dropUnsellable()
    coupons.drop(group.supplier.id)
  }

  function toggleEntry(group: CartGroup, id: number, kind: sets.EntryKind = 'lines'): void {
    if (!sets.chosenOf(selection.value, group) && !isOpen(group)) return
    selection.value = sets.toggleEntry(selection.value, group, kind, id)
    coupons.dropAll()
  }

  function togglePlatform({ id }: PlatformProrder): void {
    selection.value = { ...selection.value, platform: sets.toggled(selection.value.platform, id) }
    coupons.dropAll()
  }

  function toggleAll(): void {
    void $monitor({ content: '全选' })
    if (isAll.value) coupons.dropAll()
    selection.value = isAll.value ? sets.nothing() : selectable.value
  }

  // The flag flips first, because dropUnsellable returns at once while editing; so leaving edit
  // mode unticks what cannot be bought.
  function toggleEdit(): void {
    isEdit.value = !isEdit.value
    dropUnsellable()
  }

  // Searches the goods shown now, so a late answer for a line of a station already left finds no
  // group, and its callers then skip the coupon and the tick.
  const groupOf = ({ id }: CartLine) => goods.value.groups.find(({ items }) => items.some((line) => line.id === id))

  function dropCoupon(line: CartLine): void {
    const group = groupOf(line)
    if (group) coupons.drop(group.supplier.id)
  }

  function onSettled(line: CartLine, outcome: Outcome): void {
    if (outcome === 'confirmed') {
      const event = { event: 'AddCart', content: `购物车添加${line.quantity}个商品`, name: 'shopcart' }
      $monitorobjs(event, reported(line), 'product')
    }
    const group = groupOf(line)
    dropCoupon(line)
    // a line without a circle would count unseen
    if (group && (isEdit.value || sets.isSellable(line, group))) selection.value = sets.withChanged(selection.value, group, line.id)
    if (outcome === 'lost') {
      isDoubtful.value = true
      // keepsNone stops this background load from ticking everything when the buyer has nothing
      // ticked.
      if (!loading.value) void load({ keepsNone: true, quiet: true })
    }
  }

  // Sends steps still waiting for their timer when the page is hidden, and gives an emptied field
  // its number back.
  onHide(() => void quantities.flush())

  return reactive({
    station,
    whid,
    tabs,
    goods,
    rules,
    selection,
    isEdit,
    loading,
    failed,
    isDoubtful,
    notice,
    quantities,
    totals,
    coupons,
    fee,
    isAll,
    load,
    showStation,
    toggleGroup,
    toggleEntry,
    togglePlatform,
    toggleAll,
    toggleEdit,
    groupOf,
    dropCoupon,
  })
}

export type PurchaseList = ReturnType<typeof usePurchaseList>

/** A line's product as the statistics want it: with the supplier's display name. */
export const reported = ({ product }: CartLine) => ({ ...product, supplier: { name: product.supplier_warehouse_text } })
