import { defineConfig } from '@playwright/test'

/** Run through `npm test`, which builds the client, serves it and names its address and the browser. */
export default defineConfig({
  testDir: 'tests',
  testIgnore: 'tests/webkit/**',
  outputDir: `${process.env.TEST_OUTPUT}/results`,
  fullyParallel: true,
  // the last core is left to WebKit, which takes about as long
  workers: process.env.WORKERS ? Number(process.env.WORKERS) : '90%',
  retries: 1,
  timeout: 30_000,
  expect: { timeout: 7_000 },
  reporter: [['dot'], ['json', { outputFile: `${process.env.TEST_OUTPUT}/browser.json` }]],
  use: {
    baseURL: process.env.BASE_URL,
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    trace: process.env.TRACE ? 'retain-on-failure' : 'off',
    screenshot: 'only-on-failure',
    launchOptions: { executablePath: process.env.CHROMIUM || undefined, args: ['--disable-gpu'] },
  },
})
