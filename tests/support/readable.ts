import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import type { Page } from '@playwright/test'
import type axe from 'axe-core'

const AXE = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8')

const NAMES = ['button-name', 'link-name', 'label', 'select-name', 'image-alt', 'role-img-alt', 'input-button-name']
const ARIA_NAMES = ['aria-command-name', 'aria-input-field-name', 'aria-toggle-field-name', 'aria-progressbar-name']

/** The brand's green and the product's other fixed colours, which stay as they are whatever their contrast. */
const FIXED_COLOURS = [
  '#10bc56', // the brand
  '#249b45', // the current tab
  '#2ec46b', // state of a transfer order
  '#f20303', // a transfer order that is being cancelled
  '#ff4142', // a zone's order that is not settled
  '#f8a000',
  '#20cc56',
  '#ff7214',
  '#ff4500',
  '#fe7f68',
  '#ffa500',
  '#39b54a', // tags of a product
  '#1cbe5e', // a line whose labels are all read
  '#ffaf6a', // the count of one that is partly read
  '#f47a53', // a store's score
  '#ff820a', // the way to a store's coupons
  '#909090', // the carrier of supplies
  '#ff0000', // the bar of what is left
]

/** Ends when what fades or slides in stands, and has its colours. What turns for ever is not waited for. */
const settled = (page: Page) =>
  page.waitForFunction(() =>
    document.getAnimations().every(({ playState, effect }) => playState !== 'running' || effect?.getComputedTiming().endTime === Infinity),
  )

/** Controls without a name, and texts below the contrast of WCAG AA, on the page on top. */
export async function unreadable(page: Page): Promise<string[]> {
  await settled(page)
  await page.evaluate(AXE)
  const violations = await page.evaluate(
    async (rules) => {
      const { axe: checker } = window as unknown as { axe: typeof axe }
      const shown = { include: ['.page[data-shown]'], exclude: ['iframe'] }
      return (await checker.run(shown, { runOnly: rules, resultTypes: ['violations'] })).violations
    },
    ['color-contrast', ...NAMES, ...ARIA_NAMES],
  )
  const found = violations.flatMap(({ id, nodes }) =>
    nodes.flatMap(({ html, any }) => {
      const { fgColor, bgColor, contrastRatio } = any[0]?.data ?? {}
      if (FIXED_COLOURS.includes(fgColor) || FIXED_COLOURS.includes(bgColor)) return []
      return `${id}${fgColor ? ` ${fgColor} on ${bgColor} (${contrastRatio})` : ''}: ${html.slice(0, 140)}`
    }),
  )
  return [...new Set(found)]
}
