/*
 * Manages a user's cloud printers and answers print requests. The printer records are changed in
 * place in the user's own list, and answers carry copies without the machine key. Receipts and
 * encoded text go through printData, which gives either bytes or a key; a key is redeemed later
 * together with the printer to use.
 */
import type { CloudPrinter } from '../../src/types/print/print'
import { handle, paged, Refusal, signedIn } from '../core/handlers'
import { printData, printInCloud, printPrepared } from './jobs'
import { printerOf, printersOf, printertypes } from './printers'

const typeOf = (tag: unknown) => printertypes.find(({ value }) => value === tag)

/** The key never leaves the server again. */
const shown = (printer: CloudPrinter): CloudPrinter => ({ ...printer, mkey: '', tag_text: typeOf(printer.tag)?.name })

/**
 * Stays clear of the seeded ids, account id * 100 + 1 or 2, as long as account ids are below 1000.
 */
let lastId = 100_000

handle({
  'user/getPrinterList': (request, context) => {
    const word = (request.q__name__icontains ?? '').toLowerCase()
    const found = printersOf(context).filter(({ name }) => name.toLowerCase().includes(word))
    return { ...paged(found.map(shown), request), printertypes }
  },
  'user/saveUserPrinter': ({ id, tag, name, mcode, mkey, able }, context) => {
    // With an id this is an edit, and printerOf refuses one that is not in the user's list.
    const known = id ? printerOf(context, id) : undefined
    if (!tag || !typeOf(tag)) throw new Refusal('请选择打印机类型')
    if (!name?.trim()) throw new Refusal('请输入打印机名称')
    if (!mcode?.trim()) throw new Refusal('请输入机器码')
    if (!mkey && !known) throw new Refusal('请输入机器秘钥')
    // a switch that has not been touched is empty, and shows on
    const fields = { tag, name, mcode, mkey: mkey || known?.mkey, able: able !== false }
    // Written into the stored record, so id and count survive. As answers blank the key, an edit
    // sent without one keeps the old key.
    if (known) return shown(Object.assign(known, fields))
    const added = { id: ++lastId, count: 0, ...fields }
    printersOf(context).unshift(added)
    return shown(added)
  },
  'user/delUserPrinter': ({ pid }, context) => {
    const printers = printersOf(context)
    // printerOf throws for an unknown pid; otherwise indexOf would give -1 and splice would remove
    // the last printer.
    printers.splice(printers.indexOf(printerOf(context, pid)), 1)
    return true
  },
  'user/testUserPrinter': ({ pid, templ_name }, context) => {
    printInCloud(context, pid, templ_name ? `测试页 ${templ_name}` : '测试页')
    return true
  },
  'user/printWithDataKey': ({ key, pid }, context) => {
    // The key is used up only by a print that succeeds, so after a refusal by a switched-off
    // printer it still works.
    printPrepared(context, pid, key)
    return true
  },
  'pre/getTextEncode': (request, context) => printData(context, request, request.text, request.encode),
  'sup/getOrdersReceiptDataV2': (request, context) => {
    const rule = '-'.repeat(request.width === 576 ? 48 : 32)
    const receipt = [signedIn(context).user.name, rule, ...request.oids.map((id) => `订单 ${id}`), rule, '谢谢惠顾\n'].join('\n')
    // Copies are held between 1 and 20: a missing or unreadable number prints one, 50 prints 20.
    return printData(context, request, receipt.repeat(Math.min(Math.max(Number(request._print) || 1, 1), 20)))
  },
})
