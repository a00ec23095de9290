/*
 * Lists the purchasing and stock-in pages as sample data, with the account and the expected text
 * for each. One address needs an order id that is looked up first.
 */
import type { Sample, SampleServer } from '../support/samples'

/**
 * Supplies the value for `{id}` in the edit address from the first order in status 10. An empty
 * list makes the destructuring throw.
 */
async function arrived({ api }: SampleServer) {
  const [{ id }] = (await api('trans/getTransferOrderList', { q__status: 10 })).items
  return { id }
}

export const samples: Sample[] = [
  { address: '/pages/transfer/list', as: 'grower', shows: '确认订单' },
  { address: '/pages/transfer/edit?id={id}', as: 'grower', shows: '采购记录', prepare: arrived },
  { address: '/pages/transfer/require', as: 'grower', shows: '卡罗拉' },
  { address: '/pages/transfer/item/eidtitem?select=transfergoods&ppId=103', as: 'grower', shows: '现货' },
  { address: '/pages/other/pproductlist?key=transfer', as: 'grower', shows: '40cm, 50cm' },
  { address: '/pages/other/newpproductlist?key=transfer', as: 'grower', shows: '重要提示：' },
  { address: '/pages/transfer/synquantity/itemlist', as: 'grower', shows: '商品价格：' },
  { address: '/pages/transfer/synquantity/intsupitemlist', as: 'exporter', shows: '展示已有' },
  { address: '/pages/transfer/synquantity/itemlistprice', as: 'grower', shows: '商品价格：' },
]
