import { spawn } from 'node:child_process'
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { ensureBrowser, installPackages } from './setup.mjs'

/**
 * npm test                    everything
 * npm test -- unit [WORD …]     unit tests, those whose file name holds a word
 * npm test -- browser [WORD …]  browser tests against a fresh build
 * npm test -- types | lint
 */
const [only, ...words] = process.argv.slice(2)

installPackages()
// a folder for each run, so that several can go on side by side; what failed is kept there
const output = `.test/${process.pid}`
mkdirSync(output, { recursive: true })
process.env.TEST_OUTPUT = output

function run(name, command, args, env = {}) {
  return new Promise((resolve) => {
    const start = Date.now()
    const child = spawn('npx', [command, ...args], { env: { ...process.env, FORCE_COLOR: '0', ...env }, shell: process.platform === 'win32' })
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
  types: () => run('types', 'vue-tsc', ['--noEmit']),
  lint: () => run('lint', 'eslint', ['.']),
  unit: () => run('unit tests', 'vitest', ['run', '--reporter=default', '--reporter=json', `--outputFile=${output}/unit.json`, ...words]),
  browser: async () => {
    const executable = ensureBrowser()
    const { servePreview } = await import('./preview.mjs')
    const server = await servePreview()
    console.log('✓ production build')
    const env = { BASE_URL: server.url, ...(executable && { CHROMIUM: executable }) }
    const result = await run('browser tests', 'playwright', ['test', ...words], env)
    await server.close()
    return result
  },
}

function count(file, read) {
  try {
    return read(JSON.parse(readFileSync(`${output}/${file}`, 'utf8')))
  } catch {
    return [0, 0]
  }
}

let results
if (only) results = [await steps[only]()]
else {
  const quick = await Promise.all([steps.types(), steps.lint(), steps.unit()])
  results = [...quick, await steps.browser().catch((error) => (console.error(error), { name: 'production build', ok: false }))]
}

const unit = count('unit.json', (report) => [report.numPassedTests, report.numFailedTests])
const browser = count('browser.json', ({ stats }) => [stats.expected + stats.flaky, stats.unexpected])
const failedSteps = results.filter((each) => !each.ok).map((each) => each.name)
console.log(failedSteps.length ? `\nFailed: ${failedSteps.join(', ')}` : '\nAll is well.')
console.log(`${unit[0] + browser[0]} passed, ${unit[1] + browser[1]} failed`)
if (!failedSteps.length) rmSync(output, { recursive: true, force: true })
process.exit(failedSteps.length ? 1 : 0)
