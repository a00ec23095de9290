import { defineConfig } from '@playwright/test'

/** Playwright only runs these tests; the browser is Debian's WebKit (`browser.ts`). Run through `npm test`. */
export default defineConfig({
  outputDir: `../../${process.env.TEST_OUTPUT}/webkit`,
  fullyParallel: true,
  workers: Number(process.env.WORKERS) || 1,
  retries: 1,
  // the other steps run beside this one
  timeout: 120_000,
  expect: { timeout: 30_000 },
  reporter: [['dot'], ['json', { outputFile: `../../${process.env.TEST_OUTPUT}/webkit.json` }]],
  use: { baseURL: process.env.BASE_URL },
})
