/*
 * Holds the goods on the desk and the lists set aside, and changes both. Rows arrive through add,
 * are altered in place, and are stored by the watch in useStoredLists. parked has no such watch,
 * so work on it goes through change, which reads storage first, does the work and writes both
 * lists. Reading replaces the row objects, so a row held across an await has to be looked up again
 * by id. linesToSell gives each row a lasting line id, and takeOff is handed those ids with the
 * sold quantities.
 */
import { computed, reactive } from 'vue'
import { shieldTap } from '@/runtime/pages/tap-shield'
import { usePageActions } from '@/services/actions/page-actions'
import { $firstImage } from '@/services/config/image'
import { $toast } from '@/services/dialogs/dialogs'
import { formatMoney } from '@/services/format/money'
import { $parseFloat } from '@/services/format/number'
import { $deepCopy, $uuidv4, removeItem } from '@/services/format/value'
import { $monitor } from '@/services/monitor'
import { useUserStore } from '@/store/user'
import { rowsIn, useStoredLists } from './lists'
import { firstQuantity, holdsAny, inBounds, nextName, restOf, stockOf, toSell, totalsOf, unitPrice } from './rows'
import type { DeskRow, ParkedList, SoldLine } from './rows'

/** What lies on the desk, of one sub-station, and the lists that were set aside. Both outlive the page. */
export function useDesk() {
  const { $callapi, $prompt, $query, $send } = usePageActions()
  const store = useUserStore()
  const { rows, parked, change } = useStoredLists()
  /** of a list that was taken up: it is parked under it again */
  let name = ''

  // The first row speaks for the whole desk, since add refuses goods of another sub-station; on an
  // empty desk this is undefined.
  const whid = computed(() => rows.value[0]?.whid?.id)
  const totals = computed(() => totalsOf(rows.value))

  /** Tells whether the product lies on the desk already. */
  function raise(pid: number | string, count: number): boolean {
    const row = rows.value.find(({ id }) => String(id) === String(pid))
    // A row without supplier_trade keeps its quantity but still counts as found, so add does not
    // look it up again.
    if (row?.supplier_trade) row.quantity = inBounds(row, row.quantity + count)
    return !!row
  }

  async function add(pid: number | string, count = 1): Promise<void> {
    if (raise(pid, count)) return
    const reply = await $callapi('mall/getProductByScan', { pid })
    const product = reply?.data
    // Asked again after the reply: the same goods may have been added during the lookup, and the
    // product's id may differ from the pid that was read.
    if (raise(product?.id ?? pid, count) || !product) return
    if (rows.value.length && product.whid?.id !== whid.value) return void $toast('只能购买同一个分站的商品')
    rows.value.push({ ...product, setprice: undefined, quantity: firstQuantity(product, count) })
  }

  function more(row: DeskRow): void {
    if (!row.supplier_trade) return
    if (row.quantity < stockOf(row)) row.quantity++
    else void $toast(`该商品最大可购买数为${row.stock}`)
  }

  function drop(row: DeskRow): void {
    // the next row moves up under the finger
    shieldTap()
    removeItem(rows.value, row)
  }

  function less(row: DeskRow): void {
    if (row.quantity > 1) row.quantity--
    else drop(row)
  }

  function type(row: DeskRow, text: string): void {
    if (!text.includes('-')) row.quantity = inBounds(row, text)
  }

  function remove(row: DeskRow): void {
    void $monitor({ content: '删除', id: row.id })
    drop(row)
  }

  async function setPrice(row: DeskRow): Promise<void> {
    if (!store.user.editcashregisterprice) return
    async function submit(text: string): Promise<boolean> {
      const price = $parseFloat(text)
      if (price < 0) void $toast('价格不能小于0')
      // Zero, a negative number or text that is no number ends here without a request, and the row
      // keeps its price.
      if (price <= 0 || !Number.isFinite(price)) return true
      if (!(await $send('mall/setCartprice', { cid: row.id, price, scanpurchase: true }))?.data) return false
      // the rows may have been read anew meanwhile
      const standing = rows.value.find(({ id }) => id === row.id)
      if (standing) standing.setprice = price
      return true
    }
    await $prompt({ title: `请填写【${row.name}】价格`, text: formatMoney(unitPrice(row)), singleLine: true, type: 'decimal', submit })
  }

  /** The rows that a sale would take now. */
  const linesToSell = (): SoldLine[] => toSell(rows.value).map((row) => ({ line: (row.line ??= $uuidv4()), quantity: row.quantity }))

  const parkedWith = (sold: SoldLine[]) => parked.value.find(({ products }) => holdsAny(rowsIn(products), sold))

  /** Takes paid goods off their list, wherever that lies by now. */
  function takeOff(sold: SoldLine[]): void {
    change(() => {
      rows.value = restOf(rows.value, sold)
      parked.value = parked.value
        .map((list) => ({ ...list, products: restOf(rowsIn(list.products), sold) }))
        .filter(({ products }) => products.length)
    })
  }

  async function clear(): Promise<void> {
    void $monitor({ content: '清空' })
    if (await $query('确定要清空所有商品吗?')) rows.value = []
  }

  /** Tells whether the desk is free now. */
  async function park(): Promise<boolean> {
    void $monitor({ content: '挂起' })
    if (!rows.value.length) return true
    // A list that was taken up keeps its name without asking. A cancelled or blank answer gives
    // false, and the desk stays as it is.
    const msg = name || (await $prompt({ title: '请输入名称备注', text: nextName(parked.value), singleLine: true, type: 'text' }))?.trim()
    if (!msg) return false
    change(() => {
      // it may have been paid while its name was asked for
      if (!rows.value.length) return
      parked.value.push({ id: $uuidv4(), msg, products: $deepCopy(rows.value), showImg: $firstImage(rows.value[0]?.images) })
      rows.value = []
    })
    name = ''
    return true
  }

  async function takeUp({ id, msg }: ParkedList): Promise<void> {
    // What lies on the desk is parked first, so that it is not overwritten. park also empties name
    // when it sets rows aside, which is why name is set only afterwards.
    if (!(await park())) return
    change(() => {
      const list = parked.value.find((each) => each.id === id && each.msg === msg)
      // Storage was read just now: another browser tab may have taken the list up already or put
      // goods on the desk, and then nothing is moved.
      if (!list || rows.value.length) return
      removeItem(parked.value, list)
      name = msg
      rows.value = rowsIn(list.products)
    })
  }

  return reactive({
    rows,
    parked,
    whid,
    totals,
    add,
    more,
    less,
    type,
    remove,
    setPrice,
    linesToSell,
    parkedWith,
    takeOff,
    clear,
    park,
    takeUp,
  })
}

export type Desk = ReturnType<typeof useDesk>
