import { computed, reactive, ref } from 'vue'
import { forOrder, isUsable } from '@/features/coupons/usable'
import { usePage } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { refreshAfterActs } from '@/services/changes/changes'
import { $msg, $toast } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { subtractMoney } from '@/services/format/money'
import { $Loader } from '@/services/loaders'
import { enterZone } from '@/services/user/zone'
import type { ConfirmData } from '@/types/confirm/confirm'
import type { ConfirmRequest } from '@/types/confirm/confirm.api'
import type { LogisticsRule, PickupSite, SpecialNeedsChoice } from '@/types/confirm/delivery'
import type { UserCoupon } from '@/types/coupons/coupon'
import { addedByStaff, chooseRule } from './answer'
import type { Channel } from './channels'
import { reportSettlement } from './checked-products'
import { chooseAddress, chooseLogistics, chooseNeeds } from './choose'
import { recallDropShip } from './drop-ship'
import { sumsOf } from './sums'

const isSame = (a: { id: unknown }, b: { id: unknown } | null) => String(a.id) === String(b?.id)

/** What the buyer has chosen for the order, on top of what the server has worked out. */
const noChoices = () => ({
  rule: null as LogisticsRule | null,
  rulefee: 0,
  /** packed together with others' orders, and where */
  isConsolidated: false,
  site: null as PickupSite | null,
  coupon: null as UserCoupon | null,
  /** rebate money */
  rebate: 0,
  needs: { count: 0 } as SpecialNeedsChoice,
  remark: '',
  productremark: '',
  logistpackremark: '',
  returntype: '',
  /** consent to the after-sales rules */
  isChecked: true,
})

/**
 * The order that is being confirmed. Whatever changes its price has it worked out anew by the server; until the
 * answer is there nothing can be ordered, and after a failure everything is as it was priced last.
 */
export function useConfirmation(channel: Channel) {
  const actions = usePageActions()
  const page = usePage()
  const { whid } = page.options
  const ids = channel.idsIn(page.options)
  const first = channel.first(page.options)
  recallDropShip()

  const data = ref<ConfirmData | null>(null)
  const chosen = reactive(noChoices())
  let request: ConfirmRequest = { whid, ...ids, ...first }
  /** the one whose answer stands */
  let priced: ConfirmRequest | undefined
  const answers = $Loader({
    apiname: channel.load,
    param: () => request,
    stays: true,
    onLoaded: (reply) => void take(reply?.code ? null : reply?.data),
  })
  const isTelling = ref(false)

  function price(more: Pick<ConfirmRequest, 'addressid' | 'pickupsiteid'>): void {
    // until the first answer is there, what staff have filled in is still to come
    request = { whid: data.value?.warehouse?.id ?? whid, ...ids, ...(!data.value && first), ...channel.again, ...more }
    void answers.load()
  }

  async function take(answer: ConfirmData | null | undefined): Promise<void> {
    if (!answer) {
      request = priced ?? request
      return followData()
    }
    if (request === priced) return renew(answer)
    const asked = request
    if (answer.tips && !channel.isStation) {
      isTelling.value = true
      await tell(answer.tips)
      isTelling.value = false
      if (asked !== request) return
    }
    data.value = answer
    priced = asked
    const { rulefee, warehouse } = answer
    chosen.rule = chooseRule(answer)
    chosen.rulefee = Math.max(0, Number(rulefee) || 0)
    chosen.coupon = null
    // what a lower cap has cut off does not come back with a higher one
    chosen.rebate = sumsOf(answer, chosen).rebate
    Object.assign(chosen, addedByStaff(answer))
    const wasConsolidated = chosen.isConsolidated
    followData()
    if (channel.isStation) return
    page.title = `订单确认【${warehouse?.name ?? ''}】`
    reportSettlement()
    if (wasConsolidated !== chosen.isConsolidated) priceAt()
  }

  /** The same order at another price: what the buyer has chosen stays, but for a coupon that the goods no longer reach. */
  function renew(answer: ConfirmData): void {
    data.value = answer
    showpickproduct.value = false
    const { coupon } = chosen
    const payable = { needmoney: subtractMoney(answer.sumprice, answer.scpmoney) }
    chosen.coupon = coupon && isUsable(coupon, payable) ? forOrder(coupon, payable) : null
    followData()
  }

  /** The site is always the one that the shown price holds for. */
  function followData(): void {
    chosen.site = data.value?.selectpickupsite ?? null
    chosen.isConsolidated = !!chosen.site
  }

  const priceAt = (site?: PickupSite | null) => price({ addressid: data.value?.address?.id, ...(site && { pickupsiteid: site.id }) })

  function consolidate(on: boolean): void {
    if (on === chosen.isConsolidated) return
    const sites = asList(data.value?.pickupsite)
    chosen.isConsolidated = on
    chosen.site = on && sites.length ? (data.value?.userpickupsite ?? sites[0]!) : null
    priceAt(chosen.site)
    if (on && !sites.length) void $toast('当前城市没有拼单点')
  }

  function choosePickupSite(site: PickupSite): void {
    // whatever else was chosen stays with a choice that stays
    if (isSame(site, chosen.site)) return
    chosen.site = site
    priceAt(site)
  }

  /** Another coupon takes the place of rebate money. */
  function chooseCoupon(coupon: UserCoupon | null): void {
    if (coupon && !isSame(coupon, chosen.coupon)) chosen.rebate = 0
    chosen.coupon = coupon
  }

  const showpickproduct = ref(false)

  async function selectAddress(): Promise<void> {
    const address = await chooseAddress(actions, data.value?.address)
    if (!address) return
    price({ addressid: address.id })
    showpickproduct.value = false
  }

  async function selectRule(): Promise<void> {
    const { rulecachekey, forceid, address } = data.value ?? {}
    const rule = await chooseLogistics(
      actions,
      { rulecachekey, forceid: channel.isStation ? undefined : forceid },
      chosen.rule,
      address?.id,
    )
    if (!rule) return
    // the picker does not know of a fee that this order has for its rule
    chosen.rule = isSame(rule, chosen.rule) ? { ...chosen.rule!, default: rule.default } : rule
  }

  void answers.load()
  refreshAfterActs([channel.load], async () => {
    await answers.load()
    // nobody can pay the old price
    if (answers.error) data.value = null
  })

  return reactive({
    channel,
    /** the goods are shown line by line */
    showpickproduct,
    data,
    chosen,
    ids,
    /** the price is being worked out */
    isPricing: computed(() => answers.loading || isTelling.value),
    error: computed(() => (data.value ? null : answers.error)),
    address: computed(() => data.value?.address ?? null),
    sums: computed(() => sumsOf(data.value ?? {}, chosen)),
    retry: () => void answers.load(),
    selectAddress,
    selectRule,
    selectNeeds: async () => void Object.assign(chosen, await chooseNeeds(actions, chosen.needs)),
    consolidate,
    choosePickupSite,
    chooseCoupon,
    chooseRebate: (money: number) => void (chosen.rebate = money),
  })
}

export type Confirmation = ReturnType<typeof useConfirmation>

async function tell({ text, type, zoneinfo }: NonNullable<ConfirmData['tips']>): Promise<void> {
  if (text) await $msg(text)
  if (type !== 'user_area_change' || !zoneinfo) return
  enterZone(zoneinfo)
}
