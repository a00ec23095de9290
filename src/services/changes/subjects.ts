import type { ApiName } from '@/types/contract'

/** Stands for whatever is paid, in whichever way. */
export const PAYMENT = 'payment'

interface Subject {
  /** what changes its records */
  acts: (ApiName | typeof PAYMENT)[]
  /** what shows them; a load that fills a form is none of these */
  shown: ApiName[]
}

/** Which acts make untrue what a page has loaded. A new API name that changes something gets its place here. */
export const SUBJECTS: Subject[] = [
  // the buyer's orders
  {
    acts: [
      PAYMENT,
      'mall/doMakeOrder',
      'mall/doMakeOrderPfm',
      'user/doOrdersAction',
      'user/doBigorderReceive',
      'user/addOrderComment',
      'user/saveApply',
      'user/cancelAftersales',
      'user/changeAftersales',
      'user/actionApplyAftersales',
      'user/doInvoiceByOrder',
      'user/hideSupplierPProduct',
      'user/doBatchStockOrder',
    ],
    shown: [
      'user/getBigorderList',
      'user/getBigorderDetail',
      'user/getOrderDetail',
      'user/getAftersales',
      'user/getInvoiceOrder',
      'user/getBigorderInvoiceDetail',
      'user/getBigOrderRuku',
      'presell/getCollectOrder',
      'pickup/getBigOrdersDelivery',
    ],
  },
  // orders of supplies
  {
    acts: [
      PAYMENT,
      'shop/createOrderByShopCarts',
      'shop/ordersAction',
      'shop/addOrderComment',
      'shop/saveAftersalesApply',
      'shop/cancelAftersales',
      'shop/handleAftersales',
    ],
    shown: ['shop/getOrders', 'shop/getOrderDetail'],
  },
]
