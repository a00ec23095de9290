import AxeBuilder from '@axe-core/playwright'
import type { Page } from '@playwright/test'

const NAMES = ['button-name', 'link-name', 'label', 'select-name', 'image-alt', 'role-img-alt', 'input-button-name']
const ARIA_NAMES = ['aria-command-name', 'aria-input-field-name', 'aria-toggle-field-name', 'aria-progressbar-name']

/** The brand's green and the product's other fixed colours, which stay as they are whatever their contrast. */
const FIXED_COLOURS = [
  '#10bc56', // the brand
  '#249b45', // the current tab
  '#2ec46b', // state of a transfer order
  '#f20303', // a transfer order that is being cancelled
]

/** Controls without a name, and texts below the contrast of WCAG AA, on the page on top. */
export async function unreadable(page: Page): Promise<string[]> {
  const { violations } = await new AxeBuilder({ page })
    .include('.page[data-shown]')
    .exclude('iframe')
    .withRules(['color-contrast', ...NAMES, ...ARIA_NAMES])
    .setLegacyMode()
    .analyze()
  const found = violations.flatMap(({ id, nodes }) =>
    nodes.flatMap(({ html, any }) => {
      const { fgColor, bgColor, contrastRatio } = any[0]?.data ?? {}
      if (FIXED_COLOURS.includes(fgColor) || FIXED_COLOURS.includes(bgColor)) return []
      return `${id}${fgColor ? ` ${fgColor} on ${bgColor} (${contrastRatio})` : ''}: ${html.slice(0, 140)}`
    }),
  )
  return [...new Set(found)]
}
