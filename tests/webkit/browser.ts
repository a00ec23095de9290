import { spawn, type ChildProcess, type SpawnOptions } from 'node:child_process'
import { once } from 'node:events'
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { createServer, type AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect } from '@playwright/test'

const IPHONE =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 18_5 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/18.5 Mobile/15E148 Safari/604.1'
const SCREEN = { width: 390, height: 844 }
/** the tool bar would keep the window wider than a phone */
const NARROW_WIDGETS = '* { min-width: 0; padding: 0; margin: 0; border-width: 0; font-size: 1px; }'

/** ms */
const NO_ANSWER = 10_000

/** WebKit in a window of a phone's size, on a screen of its own, driven by WebDriver. */
export class WebKit {
  private readonly home = mkdtempSync(join(tmpdir(), 'vandoro-webkit-'))
  private readonly programs: ChildProcess[] = []
  private address = ''

  async start(): Promise<void> {
    const display = await this.startScreen()
    await this.startDriver(display)
    const { sessionId } = await this.send<{ sessionId: string }>('session', {
      capabilities: {
        alwaysMatch: {
          pageLoadStrategy: 'none',
          'webkitgtk:browserOptions': { binary: process.env.MINI_BROWSER, args: ['--automation', `--user-agent=${IPHONE}`] },
        },
      },
    })
    this.address += `session/${sessionId}/`
    await this.fitWindow()
  }

  async stop(): Promise<void> {
    for (const program of this.programs.reverse()) {
      if (program.exitCode !== null || program.signalCode) continue
      program.kill()
      await once(program, 'exit')
    }
    rmSync(this.home, { recursive: true, force: true, maxRetries: 5 })
  }

  /** One command of WebDriver. */
  async send<T = unknown>(command: string, body: object = {}): Promise<T> {
    // a script that comes while the page changes may never be answered; the next one is
    const signal = command.startsWith('execute') ? AbortSignal.timeout(NO_ANSWER) : undefined
    const response = await fetch(this.address + command, { method: 'POST', body: JSON.stringify(body), signal })
    const { value } = (await response.json()) as { value: any }
    if (!response.ok) throw new Error(`${command}: ${value.error} ${value.message}`)
    return value as T
  }

  /** Runs a function in the page. It takes nothing along but its arguments. */
  evaluate<A extends unknown[], T>(work: (...args: A) => T, ...args: A): Promise<Awaited<T>> {
    return this.send('execute/sync', { script: `return (${work})(...arguments)`, args })
  }

  /** The same for work that only looks: what a page that was just going has left unanswered is asked again. */
  look<A extends unknown[], T>(work: (...args: A) => T, ...args: A): Promise<Awaited<T>> {
    return this.evaluate(work, ...args).catch((error: Error) => {
      if (error.name !== 'TimeoutError') throw error
      return this.evaluate(work, ...args)
    })
  }

  private run(program: string, args: string[], options: SpawnOptions): ChildProcess {
    const child = spawn(program, args, options)
    this.programs.push(child)
    return child
  }

  /** Xvfb finds a free display, and names it when it is ready. */
  private async startScreen(): Promise<string> {
    const screen = this.run('Xvfb', ['-displayfd', '1', '-screen', '0', '600x1000x24', '-nolisten', 'tcp'], {
      stdio: ['ignore', 'pipe', 'ignore'],
    })
    const [number] = await once(screen.stdout!, 'data')
    return `:${String(number).trim()}`
  }

  private async startDriver(display: string): Promise<void> {
    mkdirSync(join(this.home, 'gtk-3.0'))
    writeFileSync(join(this.home, 'gtk-3.0/gtk.css'), NARROW_WIDGETS)
    const port = await freePort()
    this.run('WebKitWebDriver', [`--port=${port}`], {
      stdio: 'ignore',
      cwd: this.home,
      env: {
        PATH: process.env.PATH,
        HOME: this.home,
        XDG_CONFIG_HOME: this.home,
        DISPLAY: display,
        TZ: 'Asia/Shanghai',
        NO_AT_BRIDGE: '1',
        WEBKIT_DISABLE_COMPOSITING_MODE: '1',
        // it cannot be set up in a container; nothing is opened but the app
        WEBKIT_DISABLE_SANDBOX_THIS_IS_DANGEROUS: '1',
      },
    })
    this.address = `http://127.0.0.1:${port}/`
    await expect(() => fetch(`${this.address}status`)).toPass({ timeout: 60_000 })
  }

  private async fitWindow(): Promise<void> {
    const toolBar = await this.look(() => outerHeight - innerHeight)
    await this.send('window/rect', { ...SCREEN, height: SCREEN.height + toolBar })
    await expect.poll(() => this.look(() => ({ width: innerWidth, height: innerHeight }))).toEqual(SCREEN)
  }
}

async function freePort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1')
  await once(server, 'listening')
  const { port } = server.address() as AddressInfo
  await once(server.close(), 'close')
  return port
}
