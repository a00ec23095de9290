import { spawn } from 'node:child_process'
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { declareComponents, ensureBrowsers, ensureWebKit, installPackages } from './setup.mjs'

/**
 * npm test                    everything
 * npm test -- unit [WORD …]     unit tests, those whose file name holds a word
 * npm test -- browser [WORD …]  browser tests against a fresh build
 * npm test -- webkit [WORD …]   the same for the tests in WebKit
 * npm test -- types | lint | format | imports | unused
 */
const [only, ...words] = process.argv.slice(2)

installPackages()
declareComponents()
// a folder for each run, so that several can go on side by side; what failed is kept there
const output = `.test/${process.pid}`
mkdirSync(output, { recursive: true })
process.env.TEST_OUTPUT = output

function run(name, command, args, env = {}) {
  return new Promise((resolve) => {
    const start = Date.now()
    const child = spawn(command === 'node' ? command : 'npx', command === 'node' ? args : [command, ...args], {
      env: { ...process.env, NO_COLOR: '1', ...env },
      shell: process.platform === 'win32',
    })
    let output = ''
    child.stdout.on('data', (text) => (output += text))
    child.stderr.on('data', (text) => (output += text))
    child.on('close', (code) => {
      const seconds = ((Date.now() - start) / 1000).toFixed(1)
      console.log(`${code ? '✗' : '✓'} ${name} (${seconds} s)`)
      if (code || only) console.log(output)
      resolve({ name, ok: code === 0 })
    })
  })
}

const steps = {
  types: () => run('types', 'vue-tsc', ['--noEmit', '--pretty', 'false']),
  lint: () =>
    run('lint', 'eslint', [
      ...(words.length ? words : ['.']),
      '--cache',
      '--cache-strategy=content',
      '--cache-location=node_modules/.cache/eslint',
    ]),
  format: () => run('format', 'oxfmt', ['--check']),
  unused: () => run('unused files', 'knip', ['--no-progress']),
  imports: () => run('imports', 'node', ['scripts/imports.mjs']),
  unit: () =>
    run('unit tests', 'vitest', [
      'run',
      '--reporter=dot',
      '--silent=passed-only',
      '--reporter=json',
      `--outputFile=${output}/unit.json`,
      ...words,
    ]),
  browser: () => {
    const { full = '', quick = '' } = ensureBrowsers()
    return runOnBuild('browser tests', [], { CHROMIUM: quick, FULL_CHROMIUM: full })
  },
  webkit: () => {
    const name = 'WebKit tests'
    const browser = ensureWebKit()
    if (browser) return runOnBuild(name, ['--config=tests/webkit'], { MINI_BROWSER: browser })
    const why = "they need Debian's webkit2gtk-driver and xvfb, which could not be installed here"
    console.log(process.env.CI ? `✗ ${name}: ${why}` : `- ${name} SKIPPED: ${why}`)
    return { name, ok: !process.env.CI, skipped: true }
  },
}

let preview

async function buildAndServe() {
  const { servePreview } = await import('./preview.mjs')
  const server = await servePreview()
  console.log('✓ production build')
  return server
}

/** Both engines get the same build and the same server. */
async function runOnBuild(name, args, env) {
  const server = await (preview ??= buildAndServe().catch(console.error))
  if (!server) return { name: `production build for ${name}`, ok: false }
  return run(name, 'playwright', ['test', ...args, ...words], { BASE_URL: server.url, ...env })
}

function count(file, read, none = [0, 0]) {
  try {
    return read(JSON.parse(readFileSync(`${output}/${file}`, 'utf8')))
  } catch {
    return none
  }
}

let results
if (only) results = [await steps[only]()]
else {
  const quick = await Promise.all([steps.types(), steps.lint(), steps.format(), steps.imports(), steps.unused(), steps.unit()])
  results = [...quick, ...(await Promise.all([steps.browser(), steps.webkit()]))]
}
await (await preview)?.close()

const reports = ['browser.json', 'webkit.json']
const counts = [
  count('unit.json', (report) => [report.numPassedTests, report.numFailedTests]),
  ...reports.map((file) => count(file, ({ stats }) => [stats.expected + stats.flaky, stats.unexpected])),
]
const [passed, failed] = counts.reduce((sum, each) => [sum[0] + each[0], sum[1] + each[1]])
const specsOf = (suite) => [...(suite.specs ?? []), ...(suite.suites ?? []).flatMap(specsOf)]
const secondTries = reports.flatMap((file) => count(file, specsOf, [])).filter((spec) => spec.tests.some((test) => test.status === 'flaky'))
for (const { file, title } of secondTries) console.log(`passed only on its second try: ${file}: ${title}`)
const failedSteps = results.filter((each) => !each.ok).map((each) => each.name)
const skipped = results.find((each) => each.skipped)
if (failedSteps.length) console.log(`\nFailed: ${failedSteps.join(', ')}`)
else console.log(skipped ? `\nNothing failed, but the ${skipped.name} were skipped.` : '\nAll is well.')
console.log(`${passed} passed, ${failed} failed`)
if (!failedSteps.length) rmSync(output, { recursive: true, force: true })
process.exit(failedSteps.length ? 1 : 0)
