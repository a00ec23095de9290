import { ref, shallowRef, type Component } from 'vue'
import { whenIdle } from '@/runtime/drawing'
import { offerReload } from '@/runtime/need-code'
import { pageView, stack, topPage } from '@/runtime/pages'
import { canReloadApp, reloadApp } from '@/runtime/restart'

const loaded = new Map<string, Component>()

async function loadView(route: string): Promise<Component> {
  const { default: component } = await pageView(route)!()
  loaded.set(route, component)
  return component
}

/** Code that came with the start of the app: its page stands without waiting. */
export function provideView(route: string, component: Component): void {
  loaded.set(route, component)
}

/** Whether a page below the one on top has a field with something in it. */
const isFormBelow = () =>
  stack.slice(0, -1).some(({ scroller }) => {
    const fields = scroller?.querySelectorAll<HTMLInputElement>('textarea, input:not([type="checkbox"], [type="radio"])')
    return [...(fields ?? [])].some(({ value }) => value)
  })

/** The code of a page: at once where it has been fetched before, else when it arrives. */
export function usePageView(route: string) {
  const view = shallowRef(loaded.get(route))
  const failed = ref(false)

  async function load(): Promise<void> {
    failed.value = false
    try {
      view.value = await loadView(route)
    } catch (error) {
      console.error(`page ${route} could not be loaded`, error)
      failed.value = true
    }
  }

  /** Where the code stays away though the server is there, only a new document helps. */
  async function retry(): Promise<void> {
    await load()
    if (view.value) return
    if (isFormBelow()) await offerReload()
    else if ((await canReloadApp()) && topPage.value?.route === route) await reloadApp()
  }

  if (!view.value) void load()
  return { view, failed, retry }
}

/** Fetches the code of pages that are likely to come next, one by one, while nothing else is going on. */
export function fetchAhead(routes: readonly string[]): void {
  const missing = routes.filter((route) => !loaded.has(route))
  const next = () => {
    const route = missing.shift()
    if (route)
      whenIdle(
        () =>
          void loadView(route)
            .catch(() => {})
            .then(next),
      )
  }
  next()
}
