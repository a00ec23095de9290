/*
 * Keeps the header form of one demand order in step with the server. `begin` loads an order that
 * has an id or fills in defaults for a new one, and `submit` checks the form, sends it through the
 * draft and then closes the page or loads again. The id lives in the draft, so the loader's
 * parameter, the request and the choice between new and existing all follow `draft.orderId`.
 * Loaded values reach the form through `edits`, which is settled once a save has succeeded.
 */
import { computed, reactive, ref } from 'vue'
import { useOrderDraft } from '@/features/sourcing/order-draft'
import { usePage } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { ownKey } from '@/services/api/account'
import { MAIN_STATION, MAIN_STATION_NAME } from '@/services/config/records'
import { $getStorage, $setStorage } from '@/services/device/storage'
import { $toast } from '@/services/dialogs/dialogs'
import { formatDate } from '@/services/format/time'
import { $Loader, useEdits } from '@/services/loaders'
import { useAnswer } from '@/services/navigation/select'
import type { ReceivingAddress } from '@/types/places/address'
import type { DemandForm } from '@/types/sourcing/demand.api'

const LAST_LOGISTICS = 'trans_logistic'

/** The order that the editor works on: a new one has no id until its header or its first line is saved. */
export function useDemandOrder() {
  const { $back, $busy, $query, $send } = usePageActions()
  const { options } = usePage()
  const answer = useAnswer<object>({})
  // An id that does not begin with a number other than zero, such as "0" or "undefined", opens a
  // new order.
  const draft = useOrderDraft('id', parseInt(options.id ?? '', 10) ? options.id : null)
  const id = computed(() => draft.orderId.value ?? '')
  const address = ref<ReceivingAddress | null>(null)
  const formdata = reactive<DemandForm>({
    warehouse: { id: MAIN_STATION, name: MAIN_STATION_NAME },
    deliverydate: null,
    status: '',
    remark: '',
    discount: null,
    otherfee: null,
    logisticid: null,
    new_buyer_id: null,
  })
  const edits = useEdits(() => formdata)
  const loader = $Loader({
    apiname: 'trans/getTransferOrder',
    param: () => ({ o_id: id.value }),
    showLoadding: false,
    loaded: (reply) => reply?.data && draft.noteLines(reply.data),
    onSignedIn: loadData,
  })

  async function loadData(): Promise<void> {
    const reply = await $busy(() => loader.load())
    if (!reply?.data?.id) return
    // The lines stay out of the form, or they would be sent with the header; the draft has already
    // had them through `loaded`.
    const { items: _lines, ...order } = reply.data
    // a header that is fixed by now shows what holds
    if (!order.cancelable) edits.settle()
    edits.take({
      ...order,
      aid: order.address?.id,
      logisticid: order.logisticstype?.id ?? null,
      deliverydate: order.date?.date ?? null,
      new_buyer_id: order.buyer?.id ?? null,
      status: '',
    })
    // The address follows only when the form holds the loaded `aid`; otherwise the record on show
    // would belong to another id than the one that is sent.
    if (formdata.aid === order.address?.id) address.value = order.address ?? null
  }

  async function begin(): Promise<void> {
    if (id.value) return loadData()
    formdata.deliverydate = formatDate(new Date(), 'yyyy-MM-dd')
    formdata.logisticid = $getStorage(ownKey(LAST_LOGISTICS)) || null
    const reply = await $send('trans/getTransferConfirm')
    // `??=` leaves an address that was set while the request was under way.
    address.value ??= reply?.data?.defaultaddr ?? null
  }

  async function sendHeader(status: string) {
    // Read before the save, because the id may be known by the time the reply is handled.
    const isNew = !id.value
    const order = await draft.saveOnce(formdata.deliverydate, [], async (options) => {
      // `status` comes after the form's fields, so the argument wins over the blank one in
      // `formdata`.
      const request = { ...formdata, warehouseid: formdata.warehouse?.id, id: id.value || undefined, status }
      return (await $send('trans/editTransferOrder', request, options))?.data
    })
    if (isNew && order?.id) draft.remember(order.id)
    return order && { ...order, ...(isNew && { isNew }) }
  }

  /** Saves the header; after a question the page closes, else it shows the saved order. Tells whether it was saved. */
  async function submit(ask: boolean): Promise<boolean> {
    if (!formdata.logisticid) return refuse('请先选择物流方式')
    // Stored ahead of the date check, so the choice is remembered even when the save is then
    // refused.
    $setStorage(ownKey(LAST_LOGISTICS), formdata.logisticid)
    if (!formdata.deliverydate) return refuse('请选择发货日期')
    if (ask && !(await $query('确认保存订单信息吗'))) return false
    const saved = await draft.inTurn(() => sendHeader(ask ? '0' : ''))
    if (!saved) return false
    edits.settle()
    if (ask) {
      answer(saved)
      await $toast('操作成功')
      $back()
    } else await loadData()
    return true
  }

  return { draft, id, address, formdata, loader, begin, loadData, submit }
}

/**
 * Gives back false so that a check in `submit` can show its text and leave in one statement; the
 * toast is not waited for.
 */
function refuse(text: string): false {
  void $toast(text)
  return false
}
