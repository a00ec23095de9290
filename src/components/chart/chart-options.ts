import type { EChartsCoreOption } from 'echarts/core'
import { colors } from '@/theme'

export type ChartType = 'line' | 'column' | 'ring' | 'radar'

/** One value of each series for each category; a ring has one series, whose parts are the categories. */
export interface ChartData {
  categories: string[]
  series: { name: string; data: (number | null)[] }[]
}

export interface ChartSettings {
  /** of the series, or of a ring's parts, in turn */
  colors?: string[]
  /** names the series under the chart */
  legend?: boolean
  /** line: curved */
  smooth?: boolean
  /** line: a mark at each value */
  points?: boolean
  /** line: so many categories are in view, the others are reached by dragging */
  inView?: number
  /** line: about so many categories are named along the axis */
  labels?: number
  /** line: where the value axis begins; at the lowest value unless given */
  min?: number
  /** radar: the value at the rim, unless a value lies beyond it */
  max?: number
  /** column, ring: the text at a value */
  label?: (value: number, category: string) => string
}

const PALETTE = [colors.brand.DEFAULT, '#2b6de5', '#f5a623', '#e5484d', '#8e5cd9', '#12a5b8', '#d6589f', '#7a869a']
const text = { color: colors.ink[3], fontSize: 12 }
const gridLine = { lineStyle: { color: colors.line } }

const categoryAxis = (data: string[]) => ({ type: 'category', data, axisTick: { show: false }, axisLine: gridLine, axisLabel: text })

type Maker = (data: ChartData, settings: ChartSettings) => EChartsCoreOption

const makers: Record<ChartType, Maker> = {
  line({ categories, series }, { smooth, points = true, inView = Infinity, labels, min, legend }) {
    const scrolls = categories.length > inView
    const shown = Math.min(inView, categories.length)
    const window = { startValue: categories.length - shown, endValue: categories.length - 1, zoomLock: true }
    const under = legend ? 28 : 0
    const bar = { height: 4, bottom: under + 4, borderColor: 'transparent', backgroundColor: colors.line, fillerColor: colors.ink[4] }
    const plain = { showDetail: false, showDataShadow: false, brushSelect: false, handleSize: 0 }
    return {
      tooltip: { trigger: 'axis' },
      grid: { left: 8, right: 20, top: 16, bottom: under + (scrolls ? 36 : 24) },
      xAxis: {
        ...categoryAxis(categories),
        boundaryGap: false,
        axisLabel: { ...text, interval: labels ? Math.max(0, Math.ceil((shown - 1) / (labels - 1)) - 1) : 'auto' },
      },
      yAxis: { type: 'value', min, scale: min === undefined, axisLabel: text, splitLine: gridLine },
      dataZoom: scrolls
        ? [
            { type: 'inside', ...window, preventDefaultMouseMove: false, zoomOnMouseWheel: false },
            { type: 'slider', ...window, ...bar, ...plain },
          ]
        : [],
      series: series.map((each) => ({ ...each, type: 'line', smooth, showSymbol: points, connectNulls: true })),
    }
  },
  column: ({ categories, series }, { label }) => ({
    tooltip: { trigger: 'axis', axisPointer: { type: 'shadow', shadowStyle: { color: '#000', opacity: 0.08 } } },
    grid: { left: 8, right: 8, top: 28, bottom: 4 },
    xAxis: categoryAxis(categories),
    yAxis: { type: 'value', show: false },
    series: series.map((each) => ({
      ...each,
      type: 'bar',
      barMaxWidth: 30,
      itemStyle: { borderRadius: [4, 4, 0, 0] },
      label: { ...text, show: true, position: 'top', formatter: labelBy(label) },
      labelLayout: { hideOverlap: true },
    })),
  }),
  ring: ({ categories, series }, { label }) => ({
    tooltip: { trigger: 'item' },
    series: series.slice(0, 1).map(({ name, data }) => ({
      name,
      type: 'pie',
      radius: [40, 70],
      data: categories.map((category, index) => ({ name: category, value: data[index] })),
      label: { ...text, color: colors.ink[2], overflow: 'break', formatter: labelBy(label) },
      labelLine: { length: 14, length2: 6 },
      emphasis: { scaleSize: 10, itemStyle: { opacity: 0.5 } },
    })),
  }),
  radar({ categories, series }, { max = 0 }) {
    const rim = Math.max(max, ...series.flatMap(({ data }) => data.map(Number)))
    return {
      tooltip: { trigger: 'item' },
      radar: {
        indicator: categories.map((name, index) => ({
          name,
          min: 0,
          max: rim,
          axisLabel: { ...text, show: !index, formatter: Math.round },
        })),
        radius: '58%',
        splitNumber: 3,
        // a figure stands under its name, or a narrow phone would cut it off
        axisName: { ...text, color: colors.ink[2], formatter: (name: string) => name.replace(/-?\d/, '\n$&') },
        axisNameGap: 8,
        splitArea: { show: false },
        splitLine: { lineStyle: { color: '#dfe2e6' } },
      },
      series: [{ type: 'radar', symbolSize: 6, lineStyle: { width: 2 }, data: series.map(({ name, data }) => ({ name, value: data })) }],
    }
  },
}

const labelBy = (label: ChartSettings['label']) => label && (({ value, name }: { value: number; name: string }) => label(value, name))

export function chartOption(type: ChartType, data: ChartData, settings: ChartSettings): EChartsCoreOption {
  const option = makers[type](data, settings)
  return {
    ...option,
    color: settings.colors ?? PALETTE,
    legend: { show: !!settings.legend, bottom: 0, icon: 'circle', itemWidth: 8, textStyle: text },
    // drawn, never written as HTML: the names come from the server
    tooltip: { ...(option.tooltip as object), renderMode: 'richText', confine: true },
  }
}
