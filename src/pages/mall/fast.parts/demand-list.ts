/*
 * Keeps the buyer's purchase list in step with the server: loads the lines, saves changed
 * quantities, and removes, clears, names or submits. `confirmed` remembers what the server has
 * accepted, and `refusals` counts the saves that failed. Before the list is loaded or acted on,
 * `quantitiesStand` flushes the steppers and waits for the saves under way, so that the server
 * does not work with outdated quantities.
 */
import { computed, reactive } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import { cartWritesDone, noteCartWrite } from '@/services/api/cart-writes'
import { $toast } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { $parseInt } from '@/services/format/number'
import { $Loader } from '@/services/loaders'
import { $monitor } from '@/services/monitor'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import type { DemandLine } from '@/types/purchase-list/fast.api'

/** The lines that the server keeps for the buyer. `flush` makes their steppers hand over what still waits. */
export function useDemandList(flush: () => void) {
  const { $busy, $callapi, $goto, $query, $send } = usePageActions()
  /** by line: the quantity that the server holds */
  const confirmed = new Map<string, number>()
  // Each save is chained to the one before, so two quantities of one line are sent in the order in
  // which they were entered.
  let saves = Promise.resolve()
  let refusals = 0

  const loader = $Loader({
    apiname: 'mall/getPurchase',
    showLoadding: false,
    loaded: (reply) => asList(reply?.data?.items).forEach(({ fkey, quantity }) => confirmed.set(fkey, $parseInt(quantity))),
    // a refusal leaves no lines; one lost request takes none away
    onError: (refusal) => refusal && (loader.data = null),
  })
  const lines = computed(() => asList(loader.data?.items))
  const puid = () => loader.data!.id

  /** Waits until the server knows every quantity; false where one has fallen back. */
  async function quantitiesStand(): Promise<boolean> {
    // The count only grows, so an equal number afterwards means that no save failed during this
    // wait.
    const before = refusals
    flush()
    await cartWritesDone()
    return refusals === before
  }

  async function load(): Promise<void> {
    await quantitiesStand()
    await loader.load()
  }

  async function sendQuantity(line: DemandLine, quantity: number): Promise<void> {
    // a line that was deleted meanwhile would come back
    if (!lines.value.some(({ fkey }) => fkey === line.fkey)) return
    // The filters arrive under query names and go back under the short keys that `useDemand` sends
    // as well; the two text fields are left out of the form.
    const { attr_text: _attributes, orderby_text: _preference, filters: asked, ...fields } = line
    const filters = {
      pproductid: asked?.pproduct_id__in?.[0],
      colorid: asked?.attribute__color_id,
      levelid: asked?.attribute__level_id,
      normid: asked?.attribute__norm_id,
    }
    // With `isadd: false` goes the whole quantity of the line, not the difference.
    const reply = await $callapi('mall/addPurchase', { form: { ...fields, quantity, filters }, isadd: false })
    if (reply && !reply.code) return void confirmed.set(line.fkey, quantity)
    refusals++
    // Falls back only if the line still shows the quantity that failed. With 3 confirmed and 8
    // refused, an 8 returns to 3, but a 9 entered meanwhile stays.
    if ($parseInt(line.quantity) === quantity) line.quantity = confirmed.get(line.fkey) ?? quantity
  }

  function saveQuantity(line: DemandLine): void {
    // Read now and not when its turn comes, so that each save sends the quantity it was made for.
    const quantity = $parseInt(line.quantity)
    saves = noteCartWrite(saves.then(() => sendQuantity(line, quantity)))
  }

  const remove = oneAtATime(
    async ({ fkey }: DemandLine) => {
      // The result is ignored, as a refused quantity no longer matters for a line that goes.
      await quantitiesStand()
      const reply = await $send('mall/delPurchaseItem', { puid: puid(), fkey }, { busy: false })
      if (reply) loader.data!.items = lines.value.filter((line) => line.fkey !== fkey)
    },
    ({ fkey }) => fkey,
  )

  const clear = oneAtATime(async () => {
    if (!lines.value.length || !(await $query('是否清空采购单所有商品'))) return
    await quantitiesStand()
    const reply = await $send('mall/doFastPurchase', { puid: puid(), action: 'delete' }, { busy: false })
    if (reply?.data) await load()
  })

  /** Tells whether the server has answered. */
  const saveOften = oneAtATime(async (name: string) => {
    if (!name) return void $toast('请输入常购清单名称')
    // A quantity that fell back would put other numbers into the saved list than the buyer
    // entered.
    if (!(await $busy(quantitiesStand))) return
    const reply = await $busy(() => $callapi('mall/saveFastOften', { puid: puid(), name }))
    if (reply?.data) void $toast('保存成功')
    return !!reply
  })

  const submit = oneAtATime(async () => {
    if (!lines.value.length || !puid()) return
    if (!(await $busy(quantitiesStand))) return void $toast('数量有变化，请核对后再提交', 2000)
    if (!(await $send('user/addToCarts', { puid: puid() }))?.data) return
    // Goes straight to the loader, as the wait that `load` begins with was already made above.
    await $busy(() => loader.load())
    void $monitor({ content: '极速下单加入购物车', name: 'fast' })
    await $goto('/pages/mall/shopcart')
  })

  return reactive({ loader, lines, load, saveQuantity, remove, clear, saveOften, submit })
}

export type DemandList = ReturnType<typeof useDemandList>
