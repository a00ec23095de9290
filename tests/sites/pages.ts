/*
 * Lists the pages around pick-up sites, mostly as a keeper sees them. Pages that need an order get
 * it from newestOrder, whose fields fill the address and the stored scans.
 */
import type { Sample, SampleServer } from '../support/samples'

/**
 * Takes the first order listed and all labels of its first line plus one of the second, so that
 * the check opens partly done. The day's first entry must have two lines, or second[0] throws.
 */
async function newestOrder({ api }: SampleServer) {
  const [{ id, bigordernum, date }] = (await api('pickup/getBigOrder', { status: 'all' })).items
  const { items } = await api('pickup/getOrders', { date: date.date })
  const [first, second] = items[0].items.map(({ barcodes }: { barcodes: { code: string }[] }) => barcodes.map(({ code }) => code))
  return { id, bigordernum, date: date.date, codes: [...first, second[0]] }
}

export const samples: Sample[] = [
  { address: '/pages/me/pickupsite/orderlist', as: 'keeper', shows: '重量占比' },
  { address: '/pages/me/pickupsite/selectprint?boid={id}&bignum={bigordernum}', as: 'keeper', shows: '前台小票机', prepare: newestOrder },
  {
    address: '/pages/me/pickupsite/scan?date={date}',
    as: 'keeper',
    shows: '货位号',
    prepare: newestOrder,
    // Scans are stored per day, so the key must be the date in the address.
    storage: ({ date, codes }) => ({ guides: { me_pickupsite_scan: true }, pick_scan_1_uid_4: { [date]: codes } }),
  },
  { address: '/pages/me/order/delivery', as: 'keeper', shows: '收件人' },
  { address: '/pages/me/pickupsite/list', as: 'buyer', shows: '盘龙江自提点' },
  { address: '/pages/me/pickupsite/apply', as: 'keeper', shows: '是否开启' },
]
