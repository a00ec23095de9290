/** 750 rpx are the page's width. */
export const rpxToCss = (css: string) => css.replace(/(-?\d*\.?\d+)rpx\b/g, 'calc($1 * var(--rpx))')

/** Turns lengths in rpx of style blocks into CSS. */
export const postcssRpx = {
  postcssPlugin: 'rpx',
  Declaration(declaration: { value: string }) {
    if (declaration.value.includes('rpx')) declaration.value = rpxToCss(declaration.value)
  },
}
