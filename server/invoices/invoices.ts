/*
 * Works out a user's invoices from their big orders. A big order is split into its sub-orders and
 * two fees, and the parts still worth money become invoices with a title, an id and a time. An
 * invoice does not carry its status: unless it holds a reason why it stopped, the status follows
 * from the clock whenever it is asked for. The last step shapes an invoice into the record that
 * the app receives.
 */
import { addMoney, subtractMoney } from '../../src/services/format/money'
import { INVOICE_STATUS, type InvoicedFee, type InvoiceRecord } from '../../src/types/invoices/invoice.api'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { userSlice, type Device } from '../core/devices'
import { DAY, timeValue } from '../core/handlers'
import { bigOrdersOf } from '../orders/orders'
import type { StoredBigOrder, StoredOrder } from '../orders/stored-order'

/** A part of a big order that gets one invoice: a sub-order or a fee. */
export interface Billed {
  /**
   * The sub-order's id or the name of the fee. It tells parts apart within one big order only, so
   * a look-up has to compare the big order as well.
   */
  key: number | InvoicedFee
  big: StoredBigOrder
  order?: StoredOrder
  /** yuan, without what claims have paid back */
  amount: number
}

export interface Invoice extends Billed {
  id: number
  name: string
  taxno?: string
  at: number
  /** why it has not been issued */
  stopped?: { status: number; remark: string }
}

const ISSUED_AFTER = 10 * 60_000
const STATUS_TEXTS: Record<number, string> = { 0: '待开票', 10: '已开票', '-1': '已取消', '-10': '开票失败' }

export function billedOf(big: StoredBigOrder): Billed[] {
  // An item without claims adds undefined entries, which go to subtractMoney as they are.
  const refunds = ({ items }: StoredOrder) =>
    items.flatMap(({ aftersales, secaftersales }) => [aftersales?.uservalue, secaftersales?.uservalue])
  const parts: Billed[] = [
    ...big.orders
      .filter(({ status }) => status >= 0)
      .map((order) => ({ key: order.id, big, order, amount: subtractMoney(order.finalprice, ...refunds(order)) })),
    { key: 'techfee', big, amount: big.buyercomm ?? 0 },
    { key: 'alltransportfee', big, amount: addMoney(big.alltransportfee, big.shortfee) },
  ]
  // A fee that was not charged, or a sub-order refunded in full, comes to 0 and gets no invoice.
  return parts.filter(({ amount }) => amount > 0)
}

/** A user's invoices, newest first. An invoiced past order has its own, and one request has failed. */
export const invoicesOf = userSlice((account, device): Invoice[] => {
  const orders = bigOrdersOf(device, account)
  const title = { name: `昆明${account.user.name}有限公司`, taxno: '91530114MA6K7Q2X8D' }
  const issued = orders.filter(({ can_invoice }) => can_invoice?.yikai).flatMap(billedOf)
  // At most one part fails: the last part of the last big order that has any, among those with
  // can_invoice.can set.
  const failed = orders
    .filter(({ can_invoice }) => can_invoice?.can)
    .flatMap(billedOf)
    .slice(-1)
  const stopped = { status: INVOICE_STATUS.failed, remark: '纳税人识别号与企业名称不一致' }
  // Ids count down along the list: account 7 with three invoices gets 7003, 7002 and 7001.
  // Accounts stay apart while each has at most 1000 invoices. The parameter "at" is the position
  // in the list; the field "at" is a time in ms.
  return [...failed.map((billed) => ({ ...billed, stopped })), ...issued].map((billed, at, all) => ({
    ...billed,
    ...title,
    id: account.id * 1000 + all.length - at,
    at: billed.big.date.timestamp * 1000 + 3 * DAY,
  }))
})

/**
 * An invoice due at 12:00 is waiting until 12:09:59 and issued from 12:10 on. A stopped one keeps
 * its own status whatever the time.
 */
export const statusOf = ({ stopped, at }: Invoice): number =>
  stopped?.status ?? (now() < at + ISSUED_AFTER ? INVOICE_STATUS.waiting : INVOICE_STATUS.issued)

/** The invoice that stands for a part of an order, issued or on its way. */
export const invoiceFor = (device: Device, account: Account, { big, key }: Pick<Billed, 'big' | 'key'>): Invoice | undefined =>
  invoicesOf(device, account).find((each) => each.big === big && each.key === key && !each.stopped)

/**
 * A fee has no sub-order, so its record falls back to the big order's number and the platform as
 * seller, and mall_order stays undefined.
 */
export function recordOf(invoice: Invoice): InvoiceRecord {
  const { id, big, order, name, taxno, amount, at, stopped } = invoice
  const status = statusOf(invoice)
  const isIssued = status === INVOICE_STATUS.issued
  const items = order?.items.map(({ id: line, image, name: goods, quantity, attribute, price }) => ({
    id: line,
    image,
    name: goods,
    quantity,
    attribute,
    sup_price: price,
  }))
  return {
    id,
    mallnum: order?.ordernum ?? big.bigordernum,
    status,
    status_text: STATUS_TEXTS[status]!,
    name,
    taxno,
    codetype: '02',

    mall_order: order && { id: order.id, supplier: order.supplier, items },
    seller: { name: order?.supplier?.name ?? 'Vandoro 平台' },

    remark: stopped?.remark,
    allfeetax: amount,
    created: timeValue(at),
    pdfurl: isIssued ? `invoices/${id}.pdf` : ' ',
    canredagain: isIssued,
    ...(isIssued ? { buyernotify: timeValue(at + ISSUED_AFTER) } : { plist_allfeetax: amount }),
  }
}
