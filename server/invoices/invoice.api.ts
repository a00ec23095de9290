/*
 * Lets a buyer ask for invoices on the parts of a big order, replace or cancel them, and fetch the
 * finished PDF. A request is first turned into billed parts, either the open parts of an order or
 * one earlier invoice, and all later steps work on these. Each change ends by writing the invoice
 * flags back to the big order, which in turn decide what is open next time.
 */
import { addMoney } from '../../src/services/format/money'
import { INVOICE_STATUS, type InvoiceableBigOrder, type InvoiceState, type InvoiceSubject } from '../../src/types/invoices/invoice.api'
import { now } from '../core/clock'
import { handle, paged, Refusal, signedIn, type Context } from '../core/handlers'
import { invoicePdf } from '../core/pdf'
import { publish } from '../media/uploads'
import { bigOrderOf } from '../orders/orders'
import type { StoredBigOrder } from '../orders/stored-order'
import { billedOf, invoiceFor, invoicesOf, recordOf, statusOf, type Billed, type Invoice } from './invoices'

const mine = (context: Context) => invoicesOf(context.device, signedIn(context))
const standing = (context: Context, billed: Billed) => invoiceFor(context.device, signedIn(context), billed)
/**
 * Both are needed: the flag speaks for the whole big order, while the second check is about this
 * one part.
 */
const isOpen = (context: Context, billed: Billed) => !!billed.big.can_invoice?.can && !standing(context, billed)

/**
 * Looks only among the invoices of the signed-in user, so an id of somebody else's counts as
 * missing.
 */
function known(context: Context, iroid: unknown): Invoice {
  const invoice = mine(context).find(({ id }) => id === Number(iroid))
  if (!invoice) throw new Refusal('发票不存在')
  return invoice
}

function stateOf(context: Context, billed: Billed): InvoiceState {
  const invoice = standing(context, billed)
  if (invoice) return { invoice_remark: '已申请开票', invoice: { id: invoice.id, status_text: recordOf(invoice).status_text } }
  return { invoice_remark: isOpen(context, billed) ? '可开数电普票' : '订单完成后可开票' }
}

function askedFor(context: Context, { oids, boid, iroid }: Partial<InvoiceSubject>): Billed[] {
  // An invoice carries the fields of a billed part, so it can stand in for one. The order ids are
  // then ignored, and the part need not be open.
  if (iroid) return [known(context, iroid)]
  const keys = String(oids).split(',')
  const parts = billedOf(bigOrderOf(context.device, signedIn(context), boid))
  return parts.filter((billed) => keys.includes(String(billed.key)) && isOpen(context, billed))
}

function noteOnOrder(context: Context, big: StoredBigOrder): void {
  const invoiced = billedOf(big).map((billed) => !!standing(context, billed))
  // With one of three parts invoiced both flags are true; with all three, can turns false and
  // closes the order to further requests.
  big.can_invoice = { can: invoiced.includes(false), yikai: invoiced.includes(true) }
}

handle({
  'user/getBigorderInvoiceDetail': ({ tag, boid }, context) => {
    const detail: InvoiceableBigOrder = { orders: [] }
    for (const billed of billedOf(bigOrderOf(context.device, signedIn(context), boid))) {
      const { key, order, amount } = billed
      const [can, state] = [isOpen(context, billed), stateOf(context, billed)]
      // The tag 'can' asks for the open parts; with any other tag the rest is listed.
      if (can !== (tag === 'can')) continue
      // A part without an order has no row of its own and goes into fields named after its key.
      if (!order) Object.assign(detail, { [key]: amount, [`can_invoice_${key}`]: can, [`invoice_${key}`]: state })
      else detail.orders!.push({ ...order, ...state, allfee: amount })
    }
    return detail
  },
  'user/readyOrderInvoiceDetail': (subject, context) => {
    const parts = askedFor(context, subject)
    return { count: parts.length, allfee: addMoney(...parts.map(({ amount }) => amount)) }
  },
  'user/doInvoiceByOrder': ({ action, name, taxno, email, ...subject }, context) => {
    const parts = askedFor(context, subject)
    const earlier = subject.iroid ? known(context, subject.iroid) : undefined
    if (!parts.length) throw new Refusal('没有可以开票的订单')
    if (action === 'cancel') {
      // Cancelling works only while the invoice is waiting, and needs its id.
      if (!earlier || statusOf(earlier) !== INVOICE_STATUS.waiting) throw new Refusal('发票已经开出，不能取消了')
      earlier.stopped = { status: INVOICE_STATUS.cancelled, remark: '买家取消开票' }
    } else {
      if (!name || !/^\S+@\S+\.\S+$/.test(email ?? '')) throw new Refusal('请填写正确的抬头和邮箱')
      // Comes after the check of name and email, so a refused form leaves the old invoice as it
      // was, and before the check for standing invoices, which must see the old one already
      // stopped.
      if (action === 'redagain' && earlier && statusOf(earlier) === INVOICE_STATUS.issued)
        earlier.stopped = { status: INVOICE_STATUS.cancelled, remark: '已红冲' }
      if (parts.some((billed) => standing(context, billed))) throw new Refusal('该订单已经申请过发票')
      const all = mine(context)
      for (const { key, big, order, amount } of parts)
        all.unshift({ id: signedIn(context).id * 1000 + all.length + 1, key, big, order, amount, name, taxno, at: now() })
    }
    // Has to follow the changes above, as it reads them. One part is enough, since all come from
    // the same big order.
    noteOnOrder(context, parts[0]!.big)
    return { count: parts.length }
  },
  'user/getInvoiceOrder': ({ ids, ...request }, context) =>
    paged(
      mine(context)
        .filter(({ id }) => !ids || id === Number(ids))
        .map(recordOf),
      request,
    ),
  'user/getInvoiceUrl': ({ iroid }, context) => {
    const invoice = known(context, iroid)
    if (statusOf(invoice) !== INVOICE_STATUS.issued) throw new Refusal('发票还没有开好')
    return { url: publish(context.origin, 'pdf', 'application/pdf', invoicePdf(recordOf(invoice).mallnum, invoice.amount)) }
  },
})
