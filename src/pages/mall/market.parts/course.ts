import type { ChartData } from '@/components/chart/chart-options'
import { asList } from '@/services/format/list'
import { addMoney, exact, formatMoney, subtractMoney } from '@/services/format/money'
import type { PriceCourse } from '@/types/quotes/quote.api'

const pricesOf = ({ data }: { data?: number[] | null }) => (Array.isArray(data) ? data.map((price) => Number(price) || 0) : [])

/** A line for each grade that was sold; a day without a sale is no point on it. */
export const chartOf = ({ count, items, name = '' }: PriceCourse): ChartData => ({
  categories: asList(count).map((day) => day.slice('yyyy-'.length)),
  series: asList(items)
    .filter((item) => pricesOf(item).some((price) => price > 0))
    .map((item) => ({ name: String(item.name ?? '').replaceAll(name, ''), data: pricesOf(item).map((price) => price || null) })),
})

/** The average over the grades that were sold, today against yesterday. */
export function summaryOf({ items }: PriceCourse) {
  const averageAt = (day: number) => {
    const sold = asList(items)
      .map((item) => pricesOf(item).at(day) ?? 0)
      .filter((price) => price > 0)
    return sold.length
      ? formatMoney(
          exact(addMoney(...sold))
            .div(sold.length)
            .toString(),
        )
      : 0
  }
  const [avgprice, yavgprice] = [averageAt(-1), averageAt(-2)]
  const diffprice = formatMoney(subtractMoney(avgprice, yavgprice))
  const rateprice = Number(yavgprice) ? formatMoney(exact(diffprice).times(100).div(yavgprice).toString()) : 0
  return { avgprice, yavgprice, diffprice, rateprice }
}
