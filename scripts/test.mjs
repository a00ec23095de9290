import { spawn } from 'node:child_process'
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { constants, setPriority } from 'node:os'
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

function run(name, command, args, { env = {}, canWait = false } = {}) {
  return new Promise((resolve) => {
    const start = Date.now()
    const child = spawn(command === 'node' ? command : 'npx', command === 'node' ? args : [command, ...args], {
      env: { ...process.env, NO_COLOR: '1', ...env },
      shell: process.platform === 'win32',
    })
    if (canWait && !only && child.pid) setPriority(child.pid, constants.priority.PRIORITY_BELOW_NORMAL)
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

/** Steps without time limits. Beside the tests they take only what those leave of the machine. */
const checks = {
  types: ['types', 'vue-tsc', ['--noEmit', '--pretty', 'false']],
  lint: [
    'lint',
    'eslint',
    [...(words.length ? words : ['.']), '--cache', '--cache-strategy=content', '--cache-location=node_modules/.cache/eslint'],
  ],
  format: ['format', 'oxfmt', ['--check']],
  unused: ['unused files', 'knip', ['--no-progress']],
  imports: ['imports', 'node', ['scripts/imports.mjs']],
}
const check = (name) => run(...checks[name], { canWait: true })

const steps = {
  unit: () =>
    run('unit tests', 'vitest', [
      'run',
      '--reporter=dot',
      '--silent=passed-only',
      '--reporter=json',
      `--outputFile=${output}/unit.json`,
      ...words,
    ]),
  browser: (before) => {
    const { full = '', quick = '' } = ensureBrowsers()
    return runOnBuild('browser tests', [], { CHROMIUM: quick, FULL_CHROMIUM: full }, before)
  },
  webkit: (before) => {
    const name = 'WebKit tests'
    const browser = ensureWebKit()
    if (browser) return runOnBuild(name, ['--config=tests/webkit'], { MINI_BROWSER: browser }, before)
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

/** Both engines get the same build and the same server, and begin when the steps before them have ended. */
async function runOnBuild(name, args, env, before) {
  const server = await (preview ??= buildAndServe().catch(console.error))
  await before
  if (!server) return { name: `production build for ${name}`, ok: false }
  return run(name, 'playwright', ['test', ...args, ...words], { env: { BASE_URL: server.url, ...env } })
}

function count(file, read, none = [0, 0]) {
  try {
    return read(JSON.parse(readFileSync(`${output}/${file}`, 'utf8')))
  } catch {
    return none
  }
}

let results
if (only) results = [await (checks[only] ? check(only) : steps[only]())]
else {
  const checked = Object.keys(checks).map(check)
  const unit = steps.unit()
  results = await Promise.all([...checked, unit, steps.browser(unit), steps.webkit(unit)])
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
