import type { CSSProperties } from 'vue'
import { rpxToCss } from './rpx'

/** Lengths in rpx work in classes and style blocks; in a style that a page or the server gives, this makes them CSS. */
export { rpxToCss }

/** A style that comes as a text or as a record, its rpx turned into CSS lengths. */
export function styleOf(style: string | CSSProperties | null | undefined): string | CSSProperties | undefined {
  if (typeof style === 'string') return rpxToCss(style)
  if (!style) return undefined
  return Object.fromEntries(Object.entries(style).map(([name, value]) => [name, typeof value === 'string' ? rpxToCss(value) : value]))
}
