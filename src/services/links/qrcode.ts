import { pageLink, type Actor } from '@/runtime/pages'
import { $callapi } from '@/services/api/api'
import { isOwnServer } from '@/services/config/config'
import { $scanCode } from '@/services/device/scan'
import { $toast } from '@/services/dialogs/dialogs'
import { $getCurrentFullPath } from '@/services/navigation/navigation'
import type { DecodedCode } from '@/types/links/qrcode.api'
import { $goto } from './goto'

/** What a caller asks to be scanned: one kind of code, or several. */
export type ExpectedTypes = string | readonly string[]
/** "returnid" answers the id and opens nothing; "fast_order" puts a product into the fast cart */
export type ScanMode = 'returnid' | 'fast_order' | (string & {})

const TIPS: Record<string, string> = {
  product: '请扫描商品码',
  shop: '请扫描店铺码',
  receipt: '请扫描收款码',
  shipper: '请扫描发货商二维码',
  supplierorder: '请扫描订单二维码',
}

/** Scans a code and does what it stands for. Null when nothing was scanned. */
export async function $commonScan(by: Actor, types?: ExpectedTypes, mode?: ScanMode): Promise<unknown> {
  try {
    const { result } = await $scanCode(by)
    return result ? await $handleQRCode(by, result, types, mode) : undefined
  } catch (error) {
    console.info('Scan Error: ', error)
    return null
  }
}

/**
 * Does what the text of a code stands for: opens its page, or answers its id. A code that nobody knows, or of a kind
 * that was not asked for, is refused with a toast and answers nothing.
 */
export async function $handleQRCode(by: Actor, text: string, types?: ExpectedTypes, mode?: ScanMode): Promise<unknown> {
  if (/^(?:wxa|plugin-private):\/\//.test(text)) return $goto(by, text)
  const isOwn = !/^https?:\/\//i.test(text) || isOwnServer(text)
  const expected = types?.length ? types : undefined

  let code = readForm(text, isOwn)
  if (!code && !expected && !mode && isOwn && !text.startsWith('uni://') && text.includes('/pages/')) {
    return void $goto(by, text.slice(text.indexOf('/pages/')))
  }
  code ??= await askServer(by, text, expected)

  const failure = `无法处理${text}`
  if (expected && !(code?.type && expected.includes(code.type))) return void $toast(TIPS[String(expected)] ?? failure)
  if (!code) return void $toast(failure)
  if (mode === 'returnid') return code.id
  if (mode === 'fast_order' && code.type === 'product') return $toScanCart(by, code.id)
  const link = linkTo(code)
  if (link) void $goto(by, link)
  else void $toast(failure)
}

/** Codes that say themselves what they are: "…qrcode/<type>/<id>", and "P000123" for a product. */
function readForm(text: string, isOwn: boolean): DecodedCode | undefined {
  const named = /qrcode\/([^/]+)\/(\S+)/.exec(text)
  if (named) return { type: named[1]!, id: named[2]! }
  const product = isOwn && /^P0*(\d+)$/.exec(text)
  return product ? { type: 'product', id: Number(product[1]) } : undefined
}

async function askServer(by: Actor, path: string, target: ExpectedTypes = ''): Promise<DecodedCode | undefined> {
  const { type = '', id } = (await $callapi(by, 'decodeQrcode', { path, target }))?.data ?? {}
  return id ? { type, id } : undefined
}

function linkTo({ type, id }: DecodedCode): string | undefined {
  if (type === 'product') return pageLink('/pages/mall/scanPurchase', { pid: id })
  if (type === 'supplier') return pageLink('/pages/mall/supplier', { id })
  if (type === 'wgt') return pageLink('/pages/other/about', { wgt: id })
  if (type === 'url') return String(id)
}

const FAST_CART = 'pages/trade/shopCart/fastCart'

/** Puts a product into the fast cart, unless that is where the user is. */
export function $toScanCart(by: Actor, id: string | number): void {
  if ($getCurrentFullPath() !== FAST_CART) void $goto(by, pageLink(`/${FAST_CART}`, { id }))
}
