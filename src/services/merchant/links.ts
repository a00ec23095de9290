/*
 * Gathers the jumps to the app's pages, most of them a path with its parameters handed to `$goto`.
 * Orders and pay vouchers link to each other through a flag in the address, which tells the opened
 * page where it came from, so that the way back does not pile up pages.
 */
import { APP, pageLink } from '@/runtime/pages'
import { $toast } from '@/services/dialogs/dialogs'
import { $goto } from '@/services/links/goto'
import { $requestSubscribeMessage } from '@/services/links/wechat'
import { $back, $getCurrentFullPath, $getCurrentPage } from '@/services/navigation/navigation'
import { $selectData } from '@/services/navigation/select'
import { useUserStore } from '@/store/user'

type Id = number | string

export const $handleUrl = (link: string, redirect?: boolean) => $goto(APP, link, redirect)

/**
 * The confirm page receives a JSON list even for one product: id 7 with the default quantity gives
 * `[{"product_id":7,"quantity":1}]`.
 */
export const $toBuy = (product_id: Id, quantity = 1) =>
  $goto(APP, pageLink('/pages/trade/order/confirm', { datasjson: JSON.stringify([{ product_id, quantity }]) }))

/**
 * A missing id, or 0, shows a toast and opens nothing.
 */
export const $toSupplierOrder = (id?: Id): Promise<unknown> =>
  id ? $goto(APP, pageLink('/pages/shipper/order/purchase/detail?scene=scanconfirm', { id })) : $toast('参数不正确')

export const $selectPProduct = (title = '', key = '') => $selectData(APP, pageLink('/pages/preset/pproductlist', { title, key }))

export const $toShop = (id: Id) => $goto(APP, pageLink('/pages/shop/index', { id }))
export const $toUser = (id: Id) => $goto(APP, pageLink('/pages/user/index', { id }))
export const $toProduct = (id: Id) => $goto(APP, pageLink('/pages/product/detail', { id }))
export const $toShopCart = () => $goto(APP, '/pages/trade/shopCart/index')
export const $toLogin = () => $goto(APP, '/pages/login/login')
export const $toNewsDetail = (tag: string) => $goto(APP, pageLink('/pages/news/newsDetail', { tag }))

export async function $toPersonalDetail(userId: Id, userName: string): Promise<void> {
  $requestSubscribeMessage('message')
  // The id may arrive as text, while the comparison is strict: "42" has to become 42 to match the
  // signed-in user, who gets the page of their own.
  if (Number(userId) === useUserStore().user.id) await $goto(APP, '/pages/mine/release')
  else if (!$getCurrentFullPath().endsWith('personalDetail')) await $goto(APP, pageLink('/pages/mine/personalDetail', { userId, userName }))
}

/** An order and its voucher lead to each other; the one that was opened from the other goes back to it. */
function openCounterpart(cameFrom: string, link: string | null): void {
  // The flag means that the counterpart lies just below on the page stack, so going back replaces
  // opening it a second time. Without flag and link nothing happens.
  if ($getCurrentPage()?.options[cameFrom]) $back(APP)
  else if (link) void $goto(APP, link)
}

/**
 * Looks for `fromvoucher` but sends `fromorder`, the flag that the opposite jump looks for; the
 * two names must stay paired.
 */
export function $supplierOrderJumpToPayVoucher({ payvoucher_id: id }: { payvoucher_id?: Id }, key: string): void {
  const tag = key === 'shipper' ? 'pay' : 'receive'
  openCounterpart('fromvoucher', id ? pageLink('/pages/merchant/voucher/detail?fromorder=true', { id, key, tag }) : null)
}

export function $payVoucherJumpToSupplierOrder({ objid: id }: { objid?: Id }, tag: string): void {
  // Reverses the mapping above: `shipper` became `pay`, and `pay` leads to the purchase page.
  const page = tag === 'pay' ? '/pages/shipper/order/purchase/detail' : '/pages/supplier/order/detail'
  openCounterpart('fromorder', id ? pageLink(`${page}?fromvoucher=true`, { id }) : null)
}
