import { computed, reactive, ref } from 'vue'
import { usePageActions, type PageActions } from '@/services/actions/page-actions'
import { noteVip } from '@/services/changes/buyer'
import { $toast } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { $monitor } from '@/services/monitor'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import type { VipInfo, VipPayData, VipPlan } from '@/types/membership/vip.api'

export const AGREEMENT = 'vip会员服务性协议'
export const readAgreement = ({ $goto }: PageActions) => void $goto('/pages/news/detail?tag=viprule')

/** 0 is a price too. */
export const priceOf = (plan?: VipPlan) => (plan?.price || plan?.price === 0 ? plan.price : undefined)

/** A reload may bring the plans in another order. */
const idOf = ({ id, title, days }: VipPlan) => String(id ?? JSON.stringify([title, days]))

interface Terms {
  info: () => VipInfo | null
  /** index of the plan to begin with, unless the server names one */
  first?: number
  /** stands in the pay data in place of what the user has chosen */
  fixed?: Partial<VipPayData>
  isAgreed?: () => boolean
  /** the page is for one purchase */
  once?: boolean
  afterwards: () => unknown
}

export type Purchase = ReturnType<typeof usePurchase>

/** The plan, code and extras that the user has chosen, which outlast a reload of the offer; and paying for them. */
export function usePurchase({ info, first = 0, fixed, isAgreed = () => true, once, afterwards }: Terms) {
  const { $startPay } = usePageActions()
  const chosen = ref<string>()
  const plans = computed(() => asList(info()?.user_vip_prices))
  const selected = computed({
    get() {
      const index = plans.value.findIndex((each) => idOf(each) === chosen.value)
      return index < 0 ? Number(info()?.defaultselected) || first : index
    },
    set: (index) => (chosen.value = plans.value[index] && idOf(plans.value[index])),
  })
  const plan = computed(() => plans.value[selected.value])
  const extras = computed(() => (plan.value && !plan.value.huhua ? asList(info()?.vip_relationship) : []))
  const switches = reactive<Record<string, boolean>>({})
  const invitecode = ref('')

  function payData(rawvipmoney: number): VipPayData {
    const choices = extras.value.flatMap(({ key, title, sendmessage }) =>
      key ? [[key, { key: !!switches[key], title, sendmessage: sendmessage ?? '' }]] : [],
    )
    return { invitecode: invitecode.value.trim() || null, tag: Object.fromEntries(choices), rawvipmoney, ...fixed }
  }

  const buy = oneAtATime(async () => {
    const price = priceOf(plan.value)
    void $monitor({ content: '立即开通', id: price })
    if (!isAgreed()) return void $toast(`请阅读并同意${AGREEMENT}`)
    if (price === undefined) return void $toast(plan.value ? '该套餐暂不可购买' : '请选择时长')
    if (!(await $startPay({ title: '支付vip费用', payfor: 'viplevel', once, money: price, data: payData(price) }))) return
    // goods cost less from now on
    noteVip()
    await $toast('购买成功')
    afterwards()
  })

  return reactive({ selected, plans, price: computed(() => priceOf(plan.value)), extras, switches, invitecode, buy })
}
