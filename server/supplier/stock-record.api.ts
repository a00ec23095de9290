/*
 * Shows a supplier its goods with real stock, listed stock and the sales of one date, as an API
 * answer and as a spreadsheet, and lets it correct the real stock. Both outputs build on
 * stockRows, but the export is a file request that finds device and account from the cookie itself
 * and answers 403 where they are lacking. Corrections go to realStocks and leave product.stock
 * alone.
 */
import { utils, write } from '@e965/xlsx'
import type { Supplier } from '../../src/types/product/product'
import type { StockRow } from '../../src/types/supplier/figures.api'
import { inMarket } from '../core/clock'
import { deviceOfCookie } from '../core/cookie'
import type { Device } from '../core/devices'
import { serveFiles, type FileHandler } from '../core/files'
import { handle, Refusal } from '../core/handlers'
import { steerings } from '../core/steer'
import {
  addProduct,
  attributeText,
  callingSupplier,
  goodsOf,
  ownProduct,
  realStockOf,
  realStocks,
  soldOn,
  statusOf,
  supplierOf,
} from './goods'

/**
 * The real stock goes out twice: changestock is the field that sup/changeRealStock takes back as
 * the new value.
 */
function stockRows(device: Device, supplier: Supplier, date: string, keyword: string): StockRow[] {
  return goodsOf(device, supplier)
    .filter(({ name }) => name.includes(keyword))
    .map((product) => ({
      id: product.id,
      name: product.name,
      attribute_text: attributeText(product),
      status: statusOf(device, product),
      realstock: realStockOf(device, product),
      changestock: realStockOf(device, product),
      stock: product.stock,
      datesales: soldOn(product, date),
    }))
}

const exportRecord: FileHandler = ({ searchParams }, response, request) => {
  const device = deviceOfCookie(request)
  const account = device?.account
  if (!device || !account?.user.supplier) return void response.writeHead(403).end()
  const asked = (name: string) => searchParams.get(name) ?? ''
  const rows = inMarket(device.market, () => stockRows(device, supplierOf(account), asked('startdate'), asked('keyword')))
    .filter(({ status }) => !asked('status') || status === Number(asked('status')))
    .map(({ name, attribute_text, realstock, stock, datesales = 0 }) => {
      // The order must match the headings below. The last column is what was sold beyond the real
      // stock: 12 sold with 10 in stock gives 2, 5 sold gives 0.
      return [name, attribute_text, realstock, stock, datesales, Math.max(0, datesales - realstock)]
    })
  const book = utils.book_new(utils.aoa_to_sheet([['商品名', '属性', '实库存', '库存', '已售', '多卖出'], ...rows]), '库存记录')
  // the same address gives each supplier another file
  response.setHeader('Cache-Control', 'no-store')
  response.setHeader('Content-Type', 'application/vnd.ms-excel').end(write(book, { type: 'buffer', bookType: 'biff8' }))
}

serveFiles(/^\/sup\/export\/supstock\//, exportRecord)

handle({
  'sup/getSalesRecord': ({ startdate, keyword }, context) => ({
    items: stockRows(context.device, callingSupplier(context), startdate, keyword ?? ''),
  }),
  'sup/changeRealStock': ({ items }, context) => {
    const supplier = callingSupplier(context)
    // The items are checked before the first is written, so one bad entry leaves the stock
    // unchanged. The pattern takes digits only, so an empty field, a minus sign or a fraction is
    // refused.
    const changes = items.map(({ id, changestock }) => {
      const product = ownProduct(context.device, supplier, id)
      if (!/^\d+$/.test(String(changestock))) throw new Refusal(`${product.name}的实库存须为整数`)
      return [product.id, Number(changestock)] as const
    })
    for (const [id, stock] of changes) realStocks(context.device).set(id, stock)
    return { count: changes.length }
  },
})

/** gives the signed-in supplier that many more products */
steerings.moreGoods = (device, count: number) => {
  const supplier = supplierOf(device.account!)
  const [model] = goodsOf(device, supplier)
  // The supplier's first product is the model, so it must have one. Stocks run from 1 to 89, and
  // the 90th product gets 0.
  for (let at = 1; at <= count; at++) addProduct(device, supplier, model!, { name: `${model!.name}${at}号`, stock: at % 90 })
}
