import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { chooseWholeAddress } from '@/features/confirm/choose'
import { checkAndPay, NO_ADDRESS, useSubmitting } from '@/features/confirm/paying'
import { usePage } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { $msg, $toast } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { addMoney, multiplyMoney } from '@/services/format/money'
import { $Loader } from '@/services/loaders'
import { $monitor } from '@/services/monitor'
import type { CollectRule, GuestForm } from '@/types/confirm/collect-order.api'
import type { ReceivingAddress } from '@/types/places/address'

const RESULT = '/pages/me/order/collectorder?status=all'
const ASKED: [field: keyof GuestForm, missing: string][] = [
  ['username', '必须输入联系电话'],
  ['receiver', '必须输入收货人'],
  ['phoneverify', '必须输入验证码'],
  ['area_id', '必须选择区域'],
  ['address', '必须输入详细地址'],
]

/** An order of collective products while it is confirmed, by a buyer with an address book or by a guest. */
export function useCollectConfirmation() {
  const actions = usePageActions()
  const { $callapi, $redirectTo } = actions
  const { citems = '[]' } = usePage().options
  const address = shallowRef<ReceivingAddress | null>(null)
  const form = ref<GuestForm>({ area_id: 0, receiver: '', username: '', address: '', phoneverify: '' })
  const rule = shallowRef<CollectRule | null>({ transfee: 0 })
  const remark = ref('')

  const priced = $Loader({
    apiname: 'mall/confirmCollectProduct',
    param: { items: citems },
    loaded: (reply) => (address.value = reply?.data?.defaultaddr ?? null),
  })
  void priced.load()
  const lines = computed(() => asList(priced.data?.cartitems))
  const isGuest = computed(() => !priced.data?.loginaddr)

  const rules = $Loader({
    apiname: 'mall/getCollectAdvanceruledata',
    param: () => ({
      items: JSON.stringify(lines.value),
      ...(isGuest.value ? { areaid: form.value.area_id } : { areaid: address.value?.area?.id ?? 0, addrid: address.value?.id }),
    }),
    loaded: (reply) => reply?.data && (rule.value = reply.data.rule ?? null),
  })
  watch(
    () => (isGuest.value ? form.value.area_id : address.value),
    (place) => place && rules.load(),
  )

  const sums = computed(() => {
    const goods = addMoney(...lines.value.map(({ price, quantity }) => multiplyMoney(price, quantity)))
    const commission = addMoney(...lines.value.map(({ buyercomm }) => buyercomm))
    const sum = (name: 'quantity' | 'weight') => lines.value.reduce((all, line) => all + (Number(line[name]) || 0), 0)
    return { goods, commission, quantity: sum('quantity'), weight: sum('weight'), total: addMoney(goods, commission, rule.value?.transfee) }
  })

  async function selectAddress(): Promise<void> {
    const next = await chooseWholeAddress(actions, address.value)
    if (next === undefined) return
    address.value = next
    if (!next) await priced.load()
  }

  async function toPayorders(): Promise<void> {
    void $monitor({ content: '去支付' })
    if (!isGuest.value && !address.value) return void $toast(NO_ADDRESS)
    // the rule that is shown is that of another address, or none
    if (rules.error) return void $toast('运费加载失败，请重新加载', 2000)
    if ((rule.value?.transfee ?? null) === null) return void $msg('必须选择物流方式')
    const missing = isGuest.value && ASKED.find(([field]) => !form.value[field])
    if (missing) return void $msg(missing[1])

    const [money, items, addr] = [sums.value.total, lines.value, address.value]
    const data = { items, addr, advancedata: rule.value, remark: remark.value }
    const isPaid = await checkAndPay(actions, async () => {
      const reply = await $callapi('mall/checkCollectUser', { addr: JSON.stringify({ ...addr, ...(isGuest.value && form.value) }), items })
      const addrid = reply?.data?.addrid
      if (!addrid) return undefined
      return { title: '支付集采订单费用', payfor: 'collectproduct', result: RESULT, once: true, money, data: { ...data, addrid } }
    })
    if (!isPaid) return
    void $toast('购买成功')
    $redirectTo(RESULT)
  }

  const { isSubmitting, once } = useSubmitting(() => priced.loading || rules.loading)
  return reactive({
    priced,
    lines,
    isGuest,
    address,
    form,
    rules,
    rule,
    remark,
    sums,
    selectAddress,
    isSubmitting,
    toPayorders: once(toPayorders),
  })
}
