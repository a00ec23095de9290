import { createApp, type App, type Component } from 'vue'
import { createPage, PAGE } from '@/runtime/pages'
import { usePageActions, type PageActions } from '@/services/actions/page-actions'

/** A page for unit tests. `fakes` take the place of some of its actions. */
export function unitPage(fakes: Partial<Record<keyof PageActions, unknown>> = {}, options: Record<string, string> = {}) {
  const page = createPage({}, { route: 'pages/test', options })
  const actions = Object.assign(createApp({}).provide(PAGE, page).runWithContext(usePageActions), fakes) as PageActions
  const appOf = (component: Component, props?: Record<string, unknown>): App => createApp(component, props).provide(PAGE, page)

  /** Runs a composable as the page's setup. */
  function setUp<T>(composable: () => T): T {
    let result!: T
    const setup = () => {
      result = composable()
      return () => null
    }
    appOf({ setup }).mount(document.createElement('div'))
    return result
  }

  return { page, actions, appOf, setUp }
}
