import { execFileSync, spawnSync } from 'node:child_process'
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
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
  execFileSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    cwd: root,
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
}

/** Tells the compiler and the editor which file stands behind each "qx-" and "vdr-" tag. */
export function declareComponents() {
  const files = readdirSync(join(root, 'src'), { recursive: true }).map((file) => file.replaceAll('\\', '/'))
  const lines = files.sort().flatMap((file) => {
    const tag = /^(?:components|features)\/.*\/((?:qx|vdr)-[\w-]+)\.vue$/.exec(file)?.[1]
    return tag ? `    ${tag.replace(/(?:^|-)(\w)/g, (_all, letter) => letter.toUpperCase())}: typeof import('./${file}').default\n` : []
  })
  const text = `import 'vant'\n\ndeclare module 'vue' {\n  interface GlobalComponents {\n${lines.join('')}  }\n}\n`
  writeFileSync(join(root, 'src/components.d.ts'), text)
}

function onPath(names) {
  for (const folder of (process.env.PATH ?? '').split(delimiter)) {
    for (const name of names) if (existsSync(join(folder, name))) return join(folder, name)
  }
  return undefined
}

const findFull = () => process.env.CHROMIUM || onPath(['chromium', 'chromium-browser', 'google-chrome'])
const findShell = () => process.env.CHROMIUM || onPath(['chromium-headless-shell'])

const run = (command, args) => spawnSync(command, args, { stdio: ['ignore', 'ignore', 'inherit'] }).status === 0

/** Debian's packages, where they can be had. Another installation that is going on is waited for. */
function installDebian(what, packages) {
  if (process.getuid?.() !== 0 || !onPath(['apt-get'])) return
  console.log(`Installing ${what} …`)
  process.env.DEBIAN_FRONTEND = 'noninteractive'
  run('apt-get', ['update', '-qq'])
  run('apt-get', ['install', '-y', '-qq', '-o', 'DPkg::Lock::Timeout=300', ...packages])
}

/**
 * Browsers for tests and pictures: the one that CHROMIUM names or that is on the PATH, else Debian's packages, else
 * Playwright's own download, for which nothing is returned. `quick` is the one without windows where there is one: it
 * opens a page in half the time, but knows no Bluetooth and no push.
 */
export function ensureBrowsers() {
  if (!(findFull() && findShell())) installDebian('a browser', ['chromium', 'chromium-headless-shell', 'fonts-noto-cjk'])
  const full = findFull()
  if (!full) run('npx', ['playwright', 'install', 'chromium'])
  return { full, quick: findShell() ?? full }
}

function findWebKit() {
  if (!onPath(['WebKitWebDriver']) || !onPath(['Xvfb'])) return undefined
  const folders = ['/usr/libexec', ...readdirSync('/usr/lib').map((name) => `/usr/lib/${name}`)]
  return folders.flatMap((folder) => ['4.1', '4.0'].map((api) => `${folder}/webkit2gtk-${api}/MiniBrowser`)).find(existsSync)
}

/** WebKit's own small browser, with a driver and a screen for it; nothing where they cannot be installed. */
export function ensureWebKit() {
  if (!findWebKit()) installDebian('WebKit', ['--no-install-recommends', 'webkit2gtk-driver', 'xvfb', 'fonts-noto-cjk'])
  return findWebKit()
}
