import type { StockInItem } from '@/types/sourcing/demand'
import type { BatchEntry } from '@/types/sourcing/stock-in.api'

export interface StockInRow extends StockInItem {
  /** the international-edition product chosen for it; 0 for none */
  selected: number
  /** its matcher is open */
  show: boolean
}

/** What sets the stock-in pages apart. */
export interface StockInKind {
  apiname: 'trans/batchSynProductStocks' | 'trans/batchIntProduct' | 'trans/batchSynProductPrice'
  button: string
  /** asked first */
  question?: string
  /** reported when the batch starts */
  report: string
  entry(row: StockInRow): BatchEntry
  /** the rows that can be matched to an international-edition product */
  matches?: 'pending' | 'all'
  editsPrice?: boolean
  clearsDate?: boolean
}

const priced = ({ id, productprice }: StockInRow) => ({ id, price: productprice })
const matched = (row: StockInRow) => ({ ...priced(row), int_id: row.selected })

export const ownStock: StockInKind = {
  apiname: 'trans/batchSynProductStocks',
  button: '批量入库',
  question: '确定已经收到货，入库当前选择的所有商品吗',
  report: '批量入库',
  entry: priced,
}

/** The same page, for an international-edition supplier. */
export const matchedStock: StockInKind = {
  ...ownStock,
  apiname: 'trans/batchIntProduct',
  question: '确定已经收到货，入库到国际版当前选择的所有商品吗',
  report: '批量入库到国际版',
  entry: matched,
  matches: 'pending',
}

export const internationalStock: StockInKind = {
  ...matchedStock,
  question: ownStock.question,
  entry: (row) => ({ ...matched(row), raw_name: row.name }),
  matches: 'all',
  editsPrice: true,
  clearsDate: true,
}

export const priceEdit: StockInKind = {
  apiname: 'trans/batchSynProductPrice',
  button: '批量保存价格',
  report: '批量保存价格',
  entry: priced,
  editsPrice: true,
}
