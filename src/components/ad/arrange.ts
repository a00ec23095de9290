import type { CSSProperties } from 'vue'
import { rpxToCss } from '@/services/format/style'
import type { AdRow } from '@/types/app/ad.api'

/** left, top, width and height in percent of the row */
type Box = [number, number, number, number]

const l1r2w: Box[] = [
  [0, 0, 50, 100],
  [50, 0, 50, 50],
  [50, 50, 50, 50],
]
const l2c1r2: Box[] = [
  [0, 0, 30, 50],
  [0, 50, 30, 50],
  [30, 0, 40, 100],
  [70, 0, 30, 50],
  [70, 50, 30, 50],
]

/** Rows whose cells differ in size. */
const composites: Record<string, Box[]> = {
  l1r2: [
    [0, 0, 70, 100],
    [70, 0, 30, 50],
    [70, 50, 30, 50],
  ],
  l1r2w,
  l1sr2w: l1r2w,
  l1r3w: [
    [0, 0, 50, 100],
    [50, 0, 50, 50],
    [50, 50, 25, 50],
    [75, 50, 25, 50],
  ],
  l1r2r2: [
    [0, 0, 40, 100],
    [40, 0, 30, 50],
    [40, 50, 30, 50],
    [70, 0, 30, 50],
    [70, 50, 30, 50],
  ],
  l2r1: [
    [0, 0, 30, 50],
    [0, 50, 30, 50],
    [30, 0, 70, 100],
  ],
  l2r1w: [
    [0, 0, 50, 50],
    [0, 50, 50, 50],
    [50, 0, 50, 100],
  ],
  l2c1r2,
  l2c1sr2: l2c1r2,
}

export const boxesOf = ({ define = '' }: AdRow): Box[] | undefined => (Object.hasOwn(composites, define) ? composites[define] : undefined)

const INSETS = ['1px', '2px', '3px', '5px', '10px', '20px']

/** In composite rows these margins lie between the boxes, not around the cells. */
export const insetOf = (row: AdRow): number => (boxesOf(row) && INSETS.includes(row.cellmargin ?? '') ? parseInt(row.cellmargin!) : 0)

export function placeBox([left, top, width, height]: Box, inset: number): CSSProperties {
  return {
    position: 'absolute',
    left: `calc(${left}% + ${Math.max(0, inset - 1)}px)`,
    top: `calc(${top}% + ${inset}px)`,
    width: `calc(${width}% - ${2 * inset}px)`,
    height: `calc(${height}% - ${2 * inset}px)`,
  }
}

/** The row's own height, where it is one that pictures can fill. */
export function heightOf({ height }: AdRow): string | undefined {
  const css = cssValue(height)
  return css && css !== 'auto' && !css.endsWith('%') && CSS.supports('height', css) ? css : undefined
}

export const cssValue = (value: unknown): string | undefined => (typeof value === 'string' && value ? rpxToCss(value.trim()) : undefined)
