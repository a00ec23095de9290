/** 750 rpx are the page's width. */
export const rpxToCss = (css: string) => css.replace(/(-?\d*\.?\d+)rpx\b/g, 'calc($1 * var(--rpx))')
