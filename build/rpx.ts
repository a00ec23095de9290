import { rpxToCss } from '../src/services/format/rpx'

/** Turns lengths in rpx of style blocks into CSS. */
export const postcssRpx = {
  postcssPlugin: 'rpx',
  Declaration(declaration: { value: string }) {
    if (declaration.value.includes('rpx')) declaration.value = rpxToCss(declaration.value)
  },
}
