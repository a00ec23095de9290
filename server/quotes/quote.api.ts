/*
 * Serves market prices of flower varieties: a daily series by grade for one variety, and a
 * sortable list that sets today's average against yesterday's. Prices are computed by priceOn from
 * the day, the variety and the grade and are not stored, so the series and the averages agree with
 * each other. The stock and sales by warehouse come from the device's products instead.
 */
import { addMoney, multiplyMoney, subtractMoney } from '../../src/services/format/money'
import { $round } from '../../src/services/format/number'
import type { Quote } from '../../src/types/quotes/quote.api'
import { now } from '../core/clock'
import { DAY, daysAgo, handle, paged, Refusal, timeValue } from '../core/handlers'
import { randomFrom } from '../core/pictures/random'
import { warehouses } from '../product/catalogue/sellers'
import { classifies, varieties, type Variety } from '../product/catalogue/varieties'
import { products, stationOf } from '../product/products'

const GRADES = ['A', 'B', 'C', 'D']
/**
 * Upper limit on the days in one series, however far apart the two dates lie.
 */
const MOST_DAYS = 92

/** What a grade fetched on a day: a slow wave, and what the day itself brought. The same whenever it is asked. */
function priceOn(day: string, { id, price }: Variety, grade: number): number {
  // Dividing by DAY gives a number of days, so the wave repeats about every 19 days (2π × 3) and
  // moves the price by up to 12 %. Adding the id shifts it, so that varieties do not rise and fall
  // together.
  const wave = Math.sin(Date.parse(day) / DAY / 3 + id) * 0.12
  // Each grade loses 16 % of the base price: for a price of 10, grade index 2 starts from 6.8. The
  // random draw is seeded with day, id and grade, which keeps the result repeatable.
  return multiplyMoney(price, 1 - grade * 0.16, 1 + wave + (randomFrom(`${day} ${id} ${grade}`)() - 0.5) * 0.06)
}

const averageOn = (day: string, variety: Variety) =>
  multiplyMoney(addMoney(...GRADES.map((_, grade) => priceOn(day, variety, grade))), 1 / GRADES.length)

function quoteOf(variety: Variety): Quote {
  // Day 0 is today and day 1 yesterday, so tprice is today's average and price is yesterday's.
  // From 10 to 11, dprice is 1 and rateprice 10.
  const [tprice, price] = [0, 1].map((days) => averageOn(daysAgo(days).date, variety)) as [number, number]
  const dprice = subtractMoney(tprice, price)
  const brand = variety.id % 7 === 5 ? '云秀' : ''
  return {
    id: variety.id,
    pproduct_id: variety.id,
    name: brand ? `${variety.name}(${brand}牌)` : variety.name,
    brand,
    tprice,
    price,
    dprice,
    rateprice: $round((100 * dprice) / price, 2),
  }
}

/**
 * No id, or 0, means all categories. Number() lets an id that arrives as text match.
 */
const ofCategory = (id: unknown) => varieties.filter(({ classify }) => !id || classify === Number(id))

handle({
  'main/getClassifies': () => classifies,
  'main/getPproducts': ({ cid }) => ofCategory(cid).map(({ id, name }) => ({ id, name })),
  'main/getMarketOrderItem': ({ pid, date_start, date_end }, { device, origin }) => {
    const variety = varieties.find(({ id }) => id === Number(pid))
    if (!variety) throw new Refusal('品种不存在')
    // Starting at noon keeps each step of 24 hours on the next date, even where a clock change
    // shifts the time by an hour.
    const start = Date.parse(`${date_start}T12:00`)
    // Dates are compared as text, which is also their order in time. An end before the start
    // leaves an empty series.
    const count = Array.from({ length: MOST_DAYS }, (_, at) => timeValue(start + at * DAY).date).filter((day) => day <= date_end)
    const onSale = [...products(device).values()].filter(({ pproduct_id, stock }) => pproduct_id === variety.id && stock)
    // A warehouse where the variety is not on sale ends up with a suppliercount of 0 and is
    // filtered out of the answer.
    const statis = warehouses.map(({ id, name }) => {
      const goods = onSale.filter((product) => stationOf(product).id === id)
      return {
        supplier__warehouse__name: name,
        suppliercount: new Set(goods.map(({ supplier }) => supplier?.id)).size,
        sumstocks: goods.reduce((sum, { stock }) => sum + stock, 0),
        sumsales: goods.reduce((sum, { totalsales = 0 }) => sum + totalsales, 0),
      }
    })
    return {
      count,
      name: variety.name,
      ppimage: `${origin}/pictures/${variety.picture}.webp`,
      items: GRADES.map((name, grade) => ({ name: `${variety.name}${name}级`, data: count.map((day) => priceOn(day, variety, grade)) })),
      statis: statis.filter(({ suppliercount }) => suppliercount),
    }
  },
  'mall/getPProductMarkets': (request) => {
    const quotes = ofCategory(request.q__pproduct__classify_id).map(quoteOf)
    // "-tprice" gives reverse "-" and field "tprice". Any other wording leaves field undefined,
    // and the quotes keep the order of the catalogue.
    const [, reverse, field] = /^(-?)(tprice|rateprice)$/.exec(request.orderby ?? '') ?? []
    const figure = (quote: Quote) => quote[field as 'tprice' | 'rateprice']!
    if (field) quotes.sort((a, b) => (reverse ? -1 : 1) * (figure(a) - figure(b)))
    // Sorting came before paging, so the order holds across pages. The update time is cut down to
    // ten minutes: 10:27 shows as 10:20.
    return { ...paged(quotes, request), update: timeValue(now() - (now() % 600_000)) }
  },
})
