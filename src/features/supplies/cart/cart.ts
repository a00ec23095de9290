/*
 * Holds the supplies cart as reactive state and keeps it in step with the server. Each load
 * replaces the stores and their lines, marked anew with the ticks that stood before; the total and
 * the all-selected flag are derived from those marks. Quantity edits go through the line saving,
 * while coupons live in a map by store id and go when their store's marked sum no longer reaches
 * them. Deleting, offering coupons, settling and switching the edit mode first flush the saving,
 * so that they start from quantities the server has answered.
 */
import { computed, onScopeDispose, reactive, ref, shallowRef } from 'vue'
import { isReached } from '@/features/coupons/usable'
import { pageLink } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { cartWritesDone } from '@/services/api/cart-writes'
import { $toast } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { addMoney, subtractMoney } from '@/services/format/money'
import { $Loader } from '@/services/loaders'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import type { UserCoupon } from '@/types/coupons/coupon'
import type { StationTab } from '@/types/purchase-list/cart'
import { isOpen, isSelected, marked, moneyOf, selectableOf, selectedOf, ticksOf, type Group, type Line, type Ticks } from './lines'
import { useLineSaving } from './saving'

export type CartEdit = { key: 'add' | 'sub' | 'leave' | 'del'; i: Line } | { key: 'input'; i: Line; text: string } | { key: 'showCoupon' }
export type CartSelect = { key: 'supplier' } | { key: 'product'; obj: Line }

/** The supplies cart: its lines by store, what is marked, and a coupon for each store. */
export function useShopCart() {
  const { $goto, $send } = usePageActions()
  const cartgroups = ref<Group[]>([])
  const tabs = shallowRef<StationTab[]>([])
  const shopcartcount = ref(0)
  const isEdit = ref(false)
  const supCoupons = reactive(new Map<number, UserCoupon>())
  const showSupCoupon = shallowRef<Group & { shopmoney: number }>()

  const selected = computed(() => cartgroups.value.flatMap(selectedOf))
  // Both counts are 0 in an empty cart, so this is true there.
  const selectedAll = computed(() => selected.value.length === cartgroups.value.flatMap(selectableOf).length)
  const couponMoney = computed(() => addMoney(...[...supCoupons.values()].map(({ promotionvalue }) => promotionvalue)))
  // Money follows the number in the field, even before it is saved. Coupons worth more than the
  // marked lines give 0, not a negative sum.
  const total = computed(() => Math.max(0, subtractMoney(moneyOf(selected.value), couponMoney.value)))

  // A coupon is measured against the marked lines of its own store only. Deleting from a Map while
  // iterating over it is allowed.
  function dropUnreachedCoupons(): void {
    for (const [id, coupon] of supCoupons)
      if (!isReached(coupon, moneyOf(cartgroups.value.filter((group) => group.id === id).flatMap(selectedOf)))) supCoupons.delete(id)
  }

  /** what is to be bought, while lines are marked for deletion */
  let buying: Ticks = new Map()

  // A saved quantity may be lower than before and take a store below what its coupon asks, hence
  // the check after saving.
  const saving = useLineSaving(dropUnreachedCoupons)
  // A typed quantity waits on a timer before it is sent; leaving the page sends it at once.
  onScopeDispose(() => void saving.flush())

  const loader = $Loader({
    apiname: 'shop/getShopcart',
    loaded(reply) {
      const data = reply?.data
      if (!data?.cartgroups) return
      if (data.warehourses) tabs.value = asList(data.warehourses).filter(({ wh }) => wh)
      // The old ticks must be read before the groups are replaced: a line the buyer has unticked
      // stays so, and one that is new gets the default.
      cartgroups.value = marked(asList(data.cartgroups), isEdit.value, ticksOf(cartgroups.value))
      // Waiting timers belong to the old line objects. They are moved to the new ones, taken from
      // cartgroups.value so that later changes to them are reactive.
      saving.adopt(cartgroups.value.flatMap(({ items }) => items))
      shopcartcount.value = cartgroups.value.filter(isOpen).flatMap(({ items }) => items).length
      dropUnreachedCoupons()
    },
  })

  // Waits for cart writes under way, then loads until no save has started during a load.
  async function loadData(): Promise<void> {
    await cartWritesDone()
    const sent = saving.sent()
    await loader.load()
    // the reply may be older than a quantity that was sent meanwhile
    if (saving.sent() !== sent) await loadData()
  }

  // The purchase ticks are put aside on entering the edit mode and restored on leaving it, so
  // marks made for deletion never turn into a purchase. They are read before the lines are
  // unlocked, as ticksOf skips locked lines.
  async function toggleEdit(): Promise<void> {
    await saving.flush()
    isEdit.value = !isEdit.value
    if (!isEdit.value) return void (cartgroups.value = marked(cartgroups.value, false, buying))
    buying = ticksOf(cartgroups.value)
    for (const each of cartgroups.value.flatMap((group) => [group, ...group.items])) each.disabled = false
  }

  // A changed choice changes the store's sum, so its coupon is dropped and has to be chosen again.
  function mark(group: Group, lines: Line[], to: boolean): void {
    supCoupons.delete(group.id)
    for (const line of lines) line.selected = to
  }

  function select(event: CartSelect, group: Group): void {
    if (event.key === 'product') mark(group, [event.obj], !event.obj.selected)
    else mark(group, selectableOf(group), !isSelected(group))
  }

  function selectAll(): void {
    const to = !selectedAll.value
    for (const group of cartgroups.value) mark(group, selectableOf(group), to)
  }

  /** A save that came after a deletion would put the line back. */
  async function remove(ids: number | number[]): Promise<number> {
    await saving.flush()
    return asList((await $send('shop/delShopCart', { ids }))?.data?.ids).length
  }

  // Takes the line out locally instead of loading the cart again, but only once the server names
  // exactly one deleted id. A store left without lines goes too.
  const deleteLine = oneAtATime(
    async ({ id }: Line) => {
      if ((await remove(id)) !== 1) return
      for (const group of cartgroups.value) group.items = group.items.filter((line) => line.id !== id)
      cartgroups.value = cartgroups.value.filter(({ items }) => items.length)
      dropUnreachedCoupons()
    },
    ({ id }) => id,
  )

  const deleteCitem = oneAtATime(async () => {
    if (!selected.value.length) return void $toast('您还未选择需要删除的商品')
    if (await remove(selected.value.map(({ id }) => id))) await loadData()
  })

  async function offerCoupons(group: Group): Promise<void> {
    if (group.disabled) return
    if (!selectedOf(group).length) return void $toast('请先选择商品')
    await saving.flush()
    // The sum is taken after the flush, when refused quantities have gone back to confirmed ones.
    showSupCoupon.value = { ...group, shopmoney: moneyOf(selectedOf(group)) }
  }

  function submitCoupon(storeId: number, coupon: UserCoupon): void {
    showSupCoupon.value = undefined
    // A coupon without an id stands for using none.
    if (coupon.id) supCoupons.set(storeId, coupon)
    else supCoupons.delete(storeId)
  }

  // A step is saved at once, typed text only after a pause. Leaving the field matters just for a
  // waiting number below the least.
  function edit(event: CartEdit, group: Group): void {
    if (event.key === 'showCoupon') void offerCoupons(group)
    else if (event.key === 'input') saving.type(event.i, event.text)
    else if (event.key === 'leave') saving.leave(event.i)
    else if (event.key === 'del') void deleteLine(event.i)
    else saving.step(event.i, event.key === 'add' ? 1 : -1)
  }

  const settle = oneAtATime(async () => {
    if (!selected.value.length) return void $toast('您还未选择需要结算的商品')
    // False when a quantity was changed to fit its bounds or the server answered another one. The
    // buyer then stays here, where the new number and total show.
    if (!(await saving.flush())) return
    const cartids = selected.value.map(({ id }) => id).join(',')
    const coupons = Object.fromEntries(
      [...supCoupons].map(([store, { id, promotionvalue, minconsume }]) => [store, { id, promotionvalue, minconsume }]),
    )
    await $goto(pageLink('/pages/shop/confirmorder', { cartids, coupons: JSON.stringify(coupons) }))
  })

  // Wrapping the refs in reactive lets users of the cart read and set them without .value.
  return reactive({
    cartgroups,
    tabs,
    shopcartcount,
    isEdit,
    supCoupons,
    showSupCoupon,
    selectedAll,
    couponMoney,
    total,
    loader,
    loadData,
    toggleEdit,
    select,
    selectAll,
    edit,
    deleteCitem,
    submitCoupon,
    settle,
  })
}

export type ShopCart = ReturnType<typeof useShopCart>
