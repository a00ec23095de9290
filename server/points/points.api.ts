/*
 * Lists what points can buy, shows a user's redemptions and points history, and completes a
 * redemption once its order is paid. Points and money are separate: the payment covers only the
 * freight, while the price in points is taken by movePoints in the onPaid callback. That callback
 * makes its checks first, then books the points, records the redemption and delivers.
 */
import { addMoney } from '../../src/services/format/money'
import { $formatStamp } from '../../src/services/format/time'
import { isHandedOver, type PointsEntry, type PointsOrderDetail } from '../../src/types/points/points.api'
import type { Account } from '../core/accounts'
import type { Device } from '../core/devices'
import { daysAgo, handle, paged, Refusal, signedIn } from '../core/handlers'
import { handOver } from '../coupons/coupons'
import { onPaid } from '../pay/pay-orders'
import { addressOf } from '../places/addresses'
import { movePoints, pointsLog, pointsProducts, redemptionOf, redemptions } from './points'

function productOf(device: Device, id: unknown): PointsOrderDetail {
  const product = pointsProducts(device).find((each) => each.id === Number(id))
  if (!product) throw new Refusal('商品不存在或已下架')
  return product
}

handle({
  'score/getProductList': (request, { device }) => {
    // Without the Infinity default a request with no price limit would compare with undefined and
    // find nothing.
    const { q__name__icontains: keyword = '', q__scoreprice__lte: most = Infinity, orderby } = request
    const found = pointsProducts(device).filter(
      ({ name, scoreprice }) => name.toLowerCase().includes(keyword.toLowerCase()) && scoreprice <= most,
    )
    // Any orderby sorts by points price, and a leading minus reverses it. The filter has made a
    // new array, so the market's own list keeps its order.
    if (orderby) found.sort((a, b) => (orderby.startsWith('-') ? -1 : 1) * (a.scoreprice - b.scoreprice))
    return paged(found, request)
  },
  'score/getScoremallIndexData': (_request, context) => ({ score: signedIn(context).user.score ?? 0 }),
  'score/getProductDetail': ({ product_id }, { device }) => productOf(device, product_id),
  'score/getOrderDetail': ({ pid }, context) => ({
    ...productOf(context.device, pid),
    useraddress: addressOf(context.device, signedIn(context)),
  }),
  'score/getOrderList': (request, context) =>
    paged(
      redemptions(context.device, signedIn(context)).filter(({ state }) => request.tag === 'all' || state === request.tag),
      request,
    ),
  'score/getScoreLog': (request, context) => {
    const account = signedIn(context)
    const months = new Map<string, PointsEntry[]>()
    for (const entry of pointsLog(context.device, account)) {
      const month = $formatStamp(entry.created, 'yyyy年M月')
      months.set(month, [...(months.get(month) ?? []), entry])
    }
    // Pages count months, not entries, so a month is not split between two pages.
    return { ...paged([...months], request), mescore: account.user.score ?? 0 }
  },
})

function deliver(device: Device, account: Account, { genre, name, marketprice = 0 }: PointsOrderDetail, quantity: number): void {
  // Someone who already has a vipflag keeps it.
  if (genre === 'vip' && !account.user.vipflag) Object.assign(account.user, { vipflag: 10, vipflag_text: '体验会员' })
  if (genre !== 'coupons') return
  // The minimum spend is ten times the value: a coupon worth 10 needs an order of 100.
  const terms = { offerid: 0, name, promotionvalue: marketprice, minconsume: marketprice * 10, usetype_text: '鲜花通用', end: daysAgo(-30) }
  handOver(device, account, terms, quantity)
}

onPaid('scoreorder', ({ device }, { account, data, money, fromWallet }) => {
  // Missing data ends here, because an undefined id matches no product; the lines below can then
  // read data directly.
  const product = productOf(device, data?.product_id)
  const { genre, minquantity, maxquantity, freightcharge } = product
  const quantity = Number(data.quantity)
  // A limit of 0 counts as none. With a minimum of 3, an order for 2 is refused, and so is 3.5.
  if (!Number.isInteger(quantity) || quantity < (minquantity || 1) || quantity > (maxquantity || Infinity))
    throw new Refusal('兑换数量不正确')
  // The id is tested first because addressOf without one would return the default address.
  if (!isHandedOver(genre) && !(data.address_id && addressOf(device, account, data.address_id))) throw new Refusal('请选择收货地址')
  // Freight is charged once per order, whatever the quantity: for a charge of 8, 5 in money and 3
  // from the wallet will do.
  if (addMoney(money, fromWallet) !== addMoney(freightcharge)) throw new Refusal('运费已变化，请重新下单')
  // Fetched before the points move, because the list's builder looks at the score: a balance spent
  // down to 0 would count as having no past.
  const records = redemptions(device, account)
  const record = redemptionOf(product, quantity, isHandedOver(genre) ? 'finished' : 'running')
  movePoints(device, account, -record.totalprice, `兑换${product.name}`)
  records.unshift(record)
  product.exchangedcount = (product.exchangedcount ?? 0) + quantity
  deliver(device, account, product, quantity)
  return { num: record.num }
})
