/*
 * Registers with ECharts the chart types, components, label layout and SVG renderer, then hands on
 * `init`, so whoever imports it from here finds them registered.
 */
import { BarChart, LineChart, PieChart, RadarChart } from 'echarts/charts'
import { DataZoomComponent, GridComponent, LegendPlainComponent, TooltipComponent } from 'echarts/components'
import { use } from 'echarts/core'
import { LabelLayout } from 'echarts/features'
import { SVGRenderer } from 'echarts/renderers'

use([
  BarChart,
  LineChart,
  PieChart,
  RadarChart,
  DataZoomComponent,
  GridComponent,
  LegendPlainComponent,
  TooltipComponent,
  LabelLayout,
  SVGRenderer,
])

export { init } from 'echarts/core'
