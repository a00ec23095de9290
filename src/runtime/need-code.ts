import { defineAsyncComponent, shallowReactive, type Component } from 'vue'
import { openModal } from './dialogs'
import { fetchCode } from './fetch-code'
import { APP } from './pages'
import { canReloadApp, reloadApp } from './restart'
import { openToast } from './toast'

/** Fetches code that the user is waiting for. Nothing when it does not come, and the user is told. */
export async function needCode<T>(load: () => Promise<T>, styles?: Promise<void>): Promise<T | undefined> {
  try {
    return await fetchCode(load, styles)
  } catch (error) {
    console.warn('code could not be fetched', error)
    missing.add(load)
    telling ??= offerReload(() => !missing.size).finally(() => {
      telling = undefined
      missing.clear()
    })
    return undefined
  }
}

/** what fails together is told once, and goes when all of it has come after all */
let telling: Promise<void> | undefined
const missing = shallowReactive(new Set<() => unknown>())

/** Only a new document helps; what the user has typed is lost by it, so he is asked, unless that has become untrue. */
export async function offerReload(isUntrue?: () => boolean): Promise<void> {
  if (!(await canReloadApp())) return openToast({ title: '加载失败，请检查网络后重试', duration: 2500 })
  const { confirm } = await openModal(APP, {
    title: '加载失败',
    content: '应用可能已更新，需要重新加载。尚未保存的内容会丢失。',
    confirmText: '重新加载',
    cancelText: '稍后',
    isUntrue,
  })
  if (confirm) await reloadApp()
}

/** ms between two tries */
const FIRST_PAUSE = 1500
const LONGEST_PAUSE = 20_000

/** The same for code that no further tap would ask for: the user is told once, and it is tried until it comes. */
export async function insistOnCode<T>(load: () => Promise<T>, styles?: Promise<void>): Promise<T> {
  let code = await needCode(load, styles)
  for (let pause = FIRST_PAUSE; !code; pause = Math.min(2 * pause, LONGEST_PAUSE)) {
    await new Promise((resolve) => setTimeout(resolve, pause))
    code = await fetchCode(load, styles).catch(() => undefined)
  }
  missing.delete(load)
  return code
}

/** A component whose code is fetched when it is first drawn. */
export const lazyComponent = <T extends Component>(load: () => Promise<{ default: T }>): T =>
  defineAsyncComponent(async () => (await insistOnCode(load)).default)
