/** How high the box for a text is, in rpx: 17 wide characters fill a line, or 31 others. */
export function boxHeight(text: string): number {
  const count = (pattern: RegExp) => text.match(pattern)?.length ?? 0
  const chinese = count(/[\u4e00-\u9fa5]/g)
  const lines = Math.ceil((chinese + count(/[\uff00-\uffef]/g)) / 17 + (text.length - chinese) / 31)
  return 40 + 40 * Math.min(Math.max(lines, 1), 8)
}
