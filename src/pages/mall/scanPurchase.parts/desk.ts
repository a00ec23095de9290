import { computed, reactive, ref, watch } from 'vue'
import { priceAt } from '@/features/product/tiers'
import { usePageActions } from '@/services/actions/page-actions'
import { $firstImage } from '@/services/config/image'
import { $getStorage, $setStorage } from '@/services/device/storage'
import { $toast } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { formatMoney } from '@/services/format/money'
import { $parseFloat, $parseInt } from '@/services/format/number'
import { $deepCopy, removeItem } from '@/services/format/value'
import { $monitor } from '@/services/monitor'
import { useUserStore } from '@/store/user'
import type { DeskItem } from '@/types/cashier/cashier.api'
import { firstQuantity, nextName, stockOf, totalsOf, unitPrice, type DeskRow, type ParkedList } from './rows'

const ROWS = 'scanPurchase'
const PARKED = 'cashiersHideProducts'

const inBounds = (row: DeskRow, quantity: unknown) => Math.min(Math.max(0, $parseInt(quantity)), stockOf(row))
const rowsIn = (stored: DeskRow[] | ''): DeskRow[] => asList(stored || []).map((row) => ({ ...row, quantity: inBounds(row, row.quantity) }))

/** What lies on the desk, of one sub-station, and the lists that were set aside. Both outlive the page. */
export function useDesk() {
  const { $callapi, $prompt, $query } = usePageActions()
  const store = useUserStore()
  const rows = ref(rowsIn($getStorage(ROWS)))
  const parked = ref(asList<ParkedList>($getStorage(PARKED) || []))
  /** of a list that was taken up: it is parked under it again */
  let name = ''

  const keep = () =>
    $setStorage(
      ROWS,
      rows.value.map((row) => ({ ...row, finalPrice: formatMoney(priceAt(row, 'price', row.quantity)) })),
    )
  watch(rows, keep, { deep: true })

  const whid = computed(() => rows.value[0]?.whid?.id)
  const totals = computed(() => totalsOf(rows.value))

  /** Tells whether the product lies on the desk already. */
  function raise(pid: number | string, count: number): boolean {
    const row = rows.value.find(({ id }) => String(id) === String(pid))
    if (row?.supplier_trade) row.quantity = inBounds(row, row.quantity + count)
    return !!row
  }

  async function add(pid: number | string, count = 1): Promise<void> {
    if (raise(pid, count)) return
    const reply = await $callapi('mall/getProductByScan', { pid })
    const product = reply?.data
    if (raise(product?.id ?? pid, count) || !product) return
    if (rows.value.length && product.whid?.id !== whid.value) return void $toast('只能购买同一个分站的商品')
    rows.value.push({ ...product, setprice: undefined, quantity: firstQuantity(product, count) })
  }

  function more(row: DeskRow): void {
    if (!row.supplier_trade) return
    if (row.quantity < stockOf(row)) row.quantity++
    else void $toast(`该商品最大可购买数为${row.stock}`)
  }

  function less(row: DeskRow): void {
    if (row.quantity > 1) row.quantity--
    else removeItem(rows.value, row)
  }

  function type(row: DeskRow, text: string): void {
    if (!text.includes('-')) row.quantity = inBounds(row, text)
  }

  function remove(row: DeskRow): void {
    void $monitor({ content: '删除', id: row.id })
    removeItem(rows.value, row)
  }

  async function setPrice(row: DeskRow): Promise<void> {
    if (!store.user.editcashregisterprice) return
    const price = $parseFloat(
      await $prompt({ title: `请填写【${row.name}】价格`, text: formatMoney(unitPrice(row)), singleLine: true, type: 'decimal' }),
    )
    if (price < 0) void $toast('价格不能小于0')
    if (price <= 0 || !Number.isFinite(price)) return
    const reply = await $callapi('mall/setCartprice', { cid: row.id, price, scanpurchase: true })
    if (reply?.data) row.setprice = price
  }

  function empty(): void {
    rows.value = []
    keep()
  }

  /** What takes these goods off the desk once they are paid. What came since stays, and so does another list. */
  function toBeSold(items: DeskItem[]): () => void {
    const list = rows.value
    return () => {
      if (rows.value !== list) return
      const soldOf = ({ id }: DeskRow) => items.find(({ product_id }) => product_id === id)?.quantity ?? 0
      rows.value = list.map((row) => ({ ...row, quantity: row.quantity - soldOf(row) })).filter(({ quantity }) => quantity > 0)
      // its page may have gone
      keep()
    }
  }

  async function clear(): Promise<void> {
    void $monitor({ content: '清空' })
    if (await $query('确定要清空所有商品吗?')) empty()
  }

  /** Tells whether the desk is free now. */
  async function park(): Promise<boolean> {
    void $monitor({ content: '挂起' })
    if (!rows.value.length) return true
    const msg = name || (await $prompt({ title: '请输入名称备注', text: nextName(parked.value), singleLine: true, type: 'text' }))?.trim()
    if (!msg) return false
    parked.value.push({ msg, products: $deepCopy(rows.value), showImg: $firstImage(rows.value[0]?.images) })
    $setStorage(PARKED, parked.value)
    name = ''
    empty()
    return true
  }

  async function takeUp(list: ParkedList): Promise<void> {
    if (!(await park()) || !removeItem(parked.value, list)) return
    name = list.msg
    rows.value = rowsIn(list.products)
    $setStorage(PARKED, parked.value)
  }

  return reactive({ rows, parked, whid, totals, add, more, less, type, remove, setPrice, toBeSold, clear, park, takeUp })
}

export type Desk = ReturnType<typeof useDesk>
