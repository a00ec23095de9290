import { hallLink, PUBLISH } from '@/features/transfer-hall/order'
import { transferPayment } from '@/features/transfer-hall/payment'
import { usePageActions } from '@/services/actions/page-actions'
import { $toast } from '@/services/dialogs/dialogs'
import { formatMoney, subtractMoney } from '@/services/format/money'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import type { TransferAddress, TransferForm } from '@/types/transfer-hall/order'
import type { useDraft } from './draft'

function firstLack(form: TransferForm, address: TransferAddress | undefined): string | undefined {
  const checks: [present: unknown, text: string][] = [
    [form.intro, '请填写所需花材种类、等级、规格、数量等'],
    [form.price, '请输入价格'],
    [address, '请输入您的收货地址'],
    [address?.latitude && address.longitude && address.receiver && address.telphone, '您的地址信息添加不完全，请点击上方地址重新添加'],
    [form.arrivetime, '请选择送达时间'],
    [form.endtime, '请选择截止时间'],
    [form.orderphone, '请填写下单人号码'],
  ]
  return checks.find(([present]) => !present)?.[1]
}

const CHEAPER = '当前价格低于您之前发单的价格，点击确定后将生成新的订单，差价将退回您的账号余额'
const DEARER = '当前价格高于您之前发单的价格，点击确定后您需要支付差价才能生成新的订单'

/** Saves the order, and takes what is still to be paid for it. */
export const useSubmit = (
  { form, address, saved, hasSavedNew, beginNext }: ReturnType<typeof useDraft>,
  upload: () => Promise<boolean>,
) => {
  const { $busy, $callapi, $goto, $query, $send, $startPay } = usePageActions()
  return oneAtATime(async () => {
    const lack = firstLack(form, address.value)
    if (lack) return void $toast(lack)
    if (!(await $query('请再次确认您的转单信息是否填写正确')) || !(await upload())) return

    if (hasSavedNew()) {
      const reply = await $busy(() => $callapi('florist/getFloristTransOrderDetail', { id: saved.id!, order_type: PUBLISH }))
      if (!reply) return
      // paid or dropped since its pay sheet was closed, it is no longer this one: what is written now is the next
      if (!reply.data || Number(reply.data.payment) > 0) saved.id = undefined
    }
    const isEdit = saved.paid !== undefined
    const due = subtractMoney(parseFloat(form.price), saved.paid)
    if (isEdit && due && !(await $query(due < 0 ? CHEAPER : DEARER))) return
    const order = (await $send('florist/saveFloristTransOrder', { ...form, ...address.value, id: saved.id }))?.data
    if (!order) return
    // after a pay sheet that was closed, the next save is of the same order
    saved.id = order.id ?? saved.id

    const pays = !isEdit || due > 0
    const result = hallLink({ order_type: PUBLISH })
    if (pays && !(await $startPay({ ...transferPayment(formatMoney(due), { trans_id: order.id }), result, once: true }))) return
    beginNext()
    void $toast(pays ? '转单支付成功' : '编辑成功')
    void $goto(result)
  })
}
