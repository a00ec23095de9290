import type { TimeValue } from '../account/user'
import type { FormField } from '../kit/form-field'
import type { Order, OrderItem } from '../orders/order'

/** The fees of a big order that get invoices of their own: the trade service, and the logistics. */
export type InvoicedFee = 'techfee' | 'alltransportfee'

export interface InvoiceState {
  invoice_remark?: string
  /** once one has been asked for */
  invoice?: { id?: number; status_text?: string } | null
}

export interface InvoiceableOrder extends InvoiceState, Pick<Order, 'id' | 'supplier' | 'status_text' | 'count' | 'quantity'> {
  items?: Pick<OrderItem, 'image' | 'quantity'>[] | null
  /** yuan paid */
  allfee: number
}

export type InvoiceableBigOrder = { orders?: InvoiceableOrder[] | null } & { [F in InvoicedFee]?: number } & {
  [F in InvoicedFee as `can_invoice_${F}`]?: boolean
} & { [F in InvoicedFee as `invoice_${F}`]?: InvoiceState | null }

export const INVOICE_STATUS = { waiting: 0, issued: 10, cancelled: -1, failed: -10 } as const

export interface InvoiceRecord {
  id: number
  mallnum: string
  status: number
  status_text: string
  mall_order?: {
    id: number
    supplier?: { name?: string } | null
    items?: (Pick<OrderItem, 'id' | 'image' | 'name' | 'quantity' | 'attribute'> & { sup_price: number })[] | null
  } | null
  seller?: { name?: string } | null
  /** only a company has one */
  taxno?: string
  name: string
  /** "01" is a special VAT invoice */
  codetype?: string
  remark?: string
  /** yuan: of the invoice, and still to be invoiced */
  allfeetax?: number
  plist_allfeetax?: number
  created?: TimeValue
  buyernotify?: TimeValue
  /** empty, or one blank, until it is issued */
  pdfurl?: string
  canredagain?: boolean
}

/** What is to be invoiced: ids of sub-orders and fees of a big order, joined by ","; or an earlier request again. */
export interface InvoiceSubject {
  oids: string | never[]
  boid: string | null
  iroid: number | string | null
}

declare module '../contract' {
  interface ApiContract {
    'user/getBigorderInvoiceDetail': Call<{ tag: 'can' | 'not'; boid?: string }, InvoiceableBigOrder>
    'user/readyOrderInvoiceDetail': Call<InvoiceSubject, { form?: FormField[] | null; count: number; allfee: number }>
    /** `action`: "create", "again" or "redagain" with the title's fields; or "cancel" */
    'user/doInvoiceByOrder': Call<
      Partial<InvoiceSubject> & { action: string; name?: string; taxno?: string; email?: string },
      { count: number }
    >
    'user/getInvoiceOrder': Call<PageRequest & { ids: string | null }, PagedResult<InvoiceRecord>>
  }
}
