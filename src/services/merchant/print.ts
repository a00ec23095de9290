/*
 * Prints text or a server-side template on a cloud printer that the user picks, and offers a QR
 * code for viewing or printing. The QR code dialog ends in the print function, which loads the
 * printers, asks for one and sends the job.
 */
import { APP, pageLink } from '@/runtime/pages'
import { callAny } from '@/services/api/api'
import { $busy, $choiceAction, $msg } from '@/services/dialogs/dialogs'
import { $goto } from '@/services/links/goto'
import { $getQRCodeUrl } from '@/services/links/wechat'
import { $viewImage } from '@/services/media/view'
import type { ApiResult } from '@/types/contract'

interface PrintJob {
  /** role whose printers are offered */
  key?: string
  text?: string
  apiname?: string
  param?: object
}

/** Lets the user pick one of the role's cloud printers and prints there. */
export async function $merchantPrint({ key = '', text = '', apiname, param }: PrintJob): Promise<ApiResult | null | undefined> {
  const reply = await callAny(APP, 'mch/getPrinters', { _mckey: key, q__status: 0, size: 5 })
  if (!reply?.data) return void (await $msg('获取打印机失败'))
  const printers: { id: number; name: string }[] = reply.data.items ?? []
  // The management entry comes last, so its index equals the number of printers: with two
  // printers, choosing 2 finds none in the list and opens the printer page.
  const index = await $choiceAction(APP, [...printers.map(({ name }) => name), '#管理打印机#'])
  if (index < 0) return
  const printer = printers[index]
  if (!printer) return void $goto(APP, pageLink('/pages/merchant/printerlist', { key }))
  // `param` is sent only along with an `apiname` of its own, and is spread last, so its fields win
  // over the common ones.
  return $busy(APP, () => callAny(APP, apiname ?? 'mch/printText', { _mckey: key, text, pid: printer.id, ...(apiname && param) }))
}

interface MerchantCode {
  qrcode: string
  title: string
  key?: string
  modelname?: string
  objid?: number | string
  template?: string
}

/**
 * Titles and codes are placed inside the printer's tags; without this a `<` or `&` in them would
 * be read as markup.
 */
const escaped = (text: string) => text.replace(/[&<>"]/g, (char) => `&#${char.charCodeAt(0)};`)

/** Shows a QR code, or prints it with its title. */
export async function $merchantViewQRCode({ qrcode, title, key, modelname, objid, template }: MerchantCode): Promise<void> {
  // Printing needs a role, so without `key` the second choice is not offered.
  const choice = await $choiceAction(APP, key ? ['查看二维码', '打印二维码'] : ['查看二维码'])
  if (choice === 0) await $viewImage(APP, $getQRCodeUrl(qrcode))
  if (choice !== 1) return
  if (template) await $merchantPrint({ key, apiname: 'mch/printObjWithTemplate', param: { modelname, objid, template } })
  else {
    const code = `<qrcode align="center" size="10">${escaped(qrcode)}</qrcode>`
    await $merchantPrint({ key, text: `${code}<text align="center" width="20" height="20">${escaped(title)}</text><cut/>` })
  }
}
