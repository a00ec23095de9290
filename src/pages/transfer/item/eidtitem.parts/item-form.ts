/*
 * Loads and saves the form behind either a demand line or a stock product, as `isDemand` decides.
 * `loadData` fills `formdata` from the product, the line or remembered attributes and then fetches
 * the variety; the stock list watches the same `formdata`. `submitData` needs that variety, builds
 * one request form and hands it to `saveLine` or `saveProduct`. A saved line leaves the form open
 * for the next line of the same order, while a saved product closes the page.
 */
import { reactive, ref, watch, type Ref } from 'vue'
import { idIn } from '@/features/sourcing/edit-line'
import { contentsOf } from '@/features/sourcing/line-contents'
import { useOrderDraft } from '@/features/sourcing/order-draft'
import type { OrderId } from '@/features/sourcing/stored-drafts'
import { usePage } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { ownKey } from '@/services/api/account'
import { $lazy } from '@/services/api/lazy'
import type { SendOptions } from '@/services/api/send'
import { $getStorage, $setStorage } from '@/services/device/storage'
import { $toast } from '@/services/dialogs/dialogs'
import { $uuidv4, recordIn } from '@/services/format/value'
import { useAnswer } from '@/services/navigation/select'
import type { AttributeRecord, CatalogueProduct, DemandItem, OrderData } from '@/types/sourcing/demand'
import type { ItemForm } from '@/types/sourcing/demand.api'
import { attributeRecord, presetsOf } from './attributes'
import { demandTotal, pickDetail, stillToPick, ZERO_TOTAL } from './picks'
import { useStockList } from './stock-list'

const lastAttributesKey = (varietyId: unknown) => ownKey(`trp_setattr_${varietyId}`)

/** A line of a demand order, or one of the user's stock products: how it is loaded and saved. */
export function useItemForm(isDemand: boolean) {
  const { $autoUploads, $back, $busy, $callapi, $send, $setQuery } = usePageActions()
  const { options } = usePage()
  const orderdata = recordIn<OrderData>(options.orderdata) ?? {}
  // A copy has no product id of its own, so it is saved as a new product although its source is
  // loaded by `options.id`.
  const productId = (options.opt !== 'copy' && options.id) || null
  const draft = useOrderDraft('orderId', idIn(options.orderId))
  /** what is sent again from this form is a correction, whatever it says by then */
  const visit = $uuidv4()
  // `reactive` unwraps the ref, so `o_id` changes along with the draft's order id. A null
  // `item_id` stands for a line that is not saved yet.
  const deliverOrder = reactive({ o_id: draft.orderId, item_id: idIn(options.itemId) })
  const formdata = reactive<ItemForm & Pick<DemandItem, 'surtostock' | 'items'>>({
    pproduct_id: options.ppId || 0,
    id: null,
    price: null,
    quantity: null,
    remark: null,
    info: '',
    attribute: attributeRecord(),
  })
  const pproduct: Ref<CatalogueProduct | null> = ref(null)
  const { pitems, isOutdated } = useStockList(formdata, orderdata.deliverydate ?? null)
  const isReady = ref(false)
  const failed = ref(false)

  // The setter of the answer serves as the watcher itself. With the sync flush the answer is up to
  // date at once, even if the page closes right after the id changes.
  watch(draft.orderId, useAnswer(draft.orderId.value), { flush: 'sync' })

  // Attributes fall back to those already in the form when the product has none. The product's own
  // id is replaced by `productId`, and a variety given in the options wins over the product's.
  async function loadProduct(pid: string): Promise<boolean> {
    const product = (await $callapi('trans/getProduct', { pid }))?.data
    if (product) Object.assign(formdata, product, { attribute: product.attribute ?? formdata.attribute, id: productId })
    formdata.pproduct_id = options.ppId || formdata.pproduct_id
    return !!product
  }

  async function loadLine(o_id: OrderId, item_id: string): Promise<boolean> {
    const line = (await $callapi('trans/getTransferOrderitem', { o_id, item_id }))?.data
    if (!line) return false
    Object.assign(formdata, line, {
      pproduct_id: line.product?.pproduct?.id ?? 0,
      attribute: attributeRecord(line.product?.attribute),
      info: line.info ?? '',
    })
    return true
  }

  // Attributes from the options come first, then those last used for this variety. The text "{}"
  // counts as not given, as it would otherwise hide the remembered ones; when neither exists,
  // nothing is assigned.
  function takeGivenAttributes(): void {
    const given = options.attr !== '{}' && recordIn<AttributeRecord>(options.attr)
    // a loaded product has its own
    const last = !options.id && recordIn<AttributeRecord>($getStorage(lastAttributesKey(formdata.pproduct_id)))
    Object.assign(formdata.attribute, given || last)
  }

  // The order matters: the product goes first because the remembered attributes are looked up by
  // its variety, and the presets go last so that an attribute without a choice overrides what was
  // loaded. Without a variety the form still counts as ready, but `submitData` then refuses to
  // save.
  async function loadRecords(): Promise<boolean> {
    const { o_id, item_id } = deliverOrder
    if (options.id && !(await loadProduct(options.id))) return false
    if (!o_id || !item_id) takeGivenAttributes()
    else if (!(await loadLine(o_id, item_id))) return false
    if (!formdata.pproduct_id) return true
    pproduct.value = (await $callapi('mall/getPProduct', { ppid: formdata.pproduct_id }))?.data ?? null
    if (pproduct.value) Object.assign(formdata.attribute, presetsOf(pproduct.value))
    return !!pproduct.value
  }

  // The form becomes ready only after both the records and the dictionary have arrived, and only
  // if the records loaded.
  async function loadData(): Promise<void> {
    // by the dictionary the form fills in what is not set, which makes it another flower
    ;[isReady.value] = await $busy(() => Promise.all([loadRecords(), $lazy('datadic')]))
    failed.value = !isReady.value
  }

  const send = async (form: ItemForm, options?: SendOptions) => (await $send('trans/editTransferItem', form, options))?.data

  async function sendLine(line: ItemForm & { quantity: number }): Promise<boolean> {
    const { whid, deliverydate, logisticid, aid } = orderdata
    const { item_id: id } = deliverOrder
    // A known line is keyed by its id, say "item 12"; a new one by this visit, so that a repeated
    // attempt can be matched with the earlier one.
    const sent = { key: id ? `item ${id}` : visit, contents: contentsOf({ ...line, variety: line.pproduct_id }), id }
    const saved = await draft.saveOnce(deliverydate, [sent], (options, [standing]) => {
      // If an earlier attempt already stands, its id is used and only the picks it lacks are sent.
      // Otherwise a new line brings the order's header values along, and a known line adds
      // nothing.
      const rest = standing
        ? { item_id: standing.id, pickdetail: stillToPick(line.pickdetail, standing.items, formdata.items) }
        : !id && { whid, deliverydate, logisticid, aid }
      // `rest` is spread last, so the id of a standing line replaces the null `item_id` of
      // `deliverOrder`.
      return send({ ...line, ...deliverOrder, ...rest }, options)
    })
    // The first line of a new order learns the order's id from the reply; failing that, the known
    // id is used.
    const orderId = saved?.order?.id ?? deliverOrder.o_id
    if (saved && orderId) draft.tellLineSaved(orderId)
    return !!saved
  }

  async function saveLine(form: ItemForm): Promise<boolean> {
    const quantity = demandTotal(String(formdata.quantity ?? ''), pitems.value, formdata)
    // `demandTotal` answers with a number to save or with the text of a refusal, so the type tells
    // the two apart.
    if (typeof quantity === 'string') {
      if (quantity === ZERO_TOTAL) formdata.quantity = null
      void $toast(quantity)
      return false
    }
    if (!(await draft.inTurn(() => sendLine({ ...form, pproduct: pproduct.value!, quantity })))) return false
    // Without this the next line would overwrite the one just saved. `o_id` stays, which keeps the
    // next line in the same order.
    deliverOrder.item_id = null
    $setQuery({ itemId: undefined, ppId: form.pproduct_id })
    // the next line is a new one, for which nothing has been bought
    Object.assign(formdata, { id: null, quantity: null, price: null, surtostock: undefined, pickrecord: undefined, items: undefined })
    return true
  }

  async function saveProduct(form: ItemForm): Promise<void> {
    // Only a missing count is refused; a stock of 0 passes.
    if ((form.quantity ?? '') === '') return void $toast('请输入库存量')
    // A failed upload gives null, so nothing is sent and the page stays open with what was
    // entered.
    const uploaded = await $autoUploads(form, 'images').catch(() => null)
    if (uploaded && (await send(uploaded))) $back()
  }

  /** Tells whether a line was saved; a saved stock product closes the page. */
  async function submitData(): Promise<boolean> {
    if (!pproduct.value) return false
    // Remembered before the save, under the key that `takeGivenAttributes` reads for the same
    // variety.
    $setStorage(lastAttributesKey(pproduct.value.id), JSON.stringify(formdata.attribute))
    const form: ItemForm = {
      ...formdata,
      pproduct_id: pproduct.value.id,
      price: formdata.price || 0,
      new_buyer_id: options.new_buyer_id || null,
      pickquantity: 0,
      pickdetail: pickDetail(pitems.value),
    }
    if (isDemand) return saveLine(form)
    await saveProduct(form)
    return false
  }

  return { draft, productId, deliverOrder, formdata, pproduct, pitems, isOutdated, isReady, failed, loadData, submitData }
}
