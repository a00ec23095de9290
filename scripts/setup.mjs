import { execFileSync, spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'

/** What the scripts need before anything is installed: Node's own modules only. */
export const root = fileURLToPath(new URL('..', import.meta.url))

process.chdir(root)
process.env.VITE_CONFIG_NATIVE_IGNORE_WARNING = 'true'

const readJson = (file) => JSON.parse(readFileSync(join(root, file), 'utf8'))

function isInstalled() {
  const installed = 'node_modules/.package-lock.json'
  if (!existsSync(join(root, installed))) return false
  const present = readJson(installed).packages
  return Object.entries(readJson('package-lock.json').packages).every(
    ([path, wanted]) => !path || wanted.optional || present[path]?.version === wanted.version,
  )
}

/** Installs the packages where they are missing or of other versions. */
export function installPackages() {
  if (isInstalled()) return
  console.log('Installing packages …')
  execFileSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], { cwd: root, stdio: 'inherit', shell: process.platform === 'win32' })
}

function onPath(names) {
  for (const folder of (process.env.PATH ?? '').split(delimiter)) {
    for (const name of names) if (existsSync(join(folder, name))) return join(folder, name)
  }
  return undefined
}

const findChromium = () => process.env.CHROMIUM || onPath(['chromium', 'chromium-browser', 'google-chrome'])

const run = (command, args) => spawnSync(command, args, { stdio: ['ignore', 'ignore', 'inherit'] }).status === 0

/**
 * A browser for tests and pictures: the one that CHROMIUM names or that is on the PATH, else Debian's package, else
 * Playwright's own download, for which nothing is returned.
 */
export function ensureBrowser() {
  const found = findChromium()
  if (found) return found
  console.log('Installing a browser …')
  if (process.getuid?.() === 0 && onPath(['apt-get'])) {
    run('apt-get', ['update', '-qq'])
    run('apt-get', ['install', '-y', '-qq', 'chromium', 'fonts-noto-cjk'])
  }
  const installed = findChromium()
  if (!installed) run('npx', ['playwright', 'install', 'chromium'])
  return installed
}
