import { inject, onBeforeMount, onMounted, onScopeDispose, type InjectionKey } from 'vue'
import type { Page, ScrollEvent } from './page'

export const PAGE: InjectionKey<Page> = Symbol('page')

/** The page that the calling component stands on. */
export function usePage(): Page {
  const page = inject(PAGE)
  if (!page) throw new Error('usePage: called outside a page')
  return page
}

/**
 * A place above the whole page, for `teleport`: what opens above everything belongs there. Where its own tag stands,
 * something may clip it, lie over it, or take a drag on it for a pull on the page. `qx-popup` sees to it by itself.
 */
export const usePageFrame = (): HTMLElement => usePage().layer

/** Runs before the first drawing, with the page's query. */
export function onLoad<Q = Record<string, string | undefined>>(hook: (options: Q) => void): void {
  const page = usePage()
  const run = () => hook(page.options as Q)
  register('load', run)
  onBeforeMount(run)
}

/** Runs when the page stands on the screen for the first time. */
export const onReady = onMounted

/** Runs when the page comes on top: the first time, at every return, and when the app comes to the front. */
export function onShow(hook: () => void): void {
  const page = usePage()
  onMounted(() => {
    page.hooks.show.add(hook)
    if (page.shown) hook()
  })
  onScopeDispose(() => page.hooks.show.delete(hook))
}

export const onHide = (hook: () => void) => register('hide', hook)

/** Runs once, however the page goes. */
export const onUnload = (hook: () => void) => register('unload', hook)

/** Runs at a pull at the top. The refresh ends with the promise that the hook returns, or at once. */
export const onPullDownRefresh = (hook: () => unknown) => register('refresh', hook)

export const onReachBottom = (hook: () => void) => register('bottom', hook)

export const onPageScroll = (hook: (event: ScrollEvent) => void) => register('scroll', hook)

/** Runs when the user steps back; true keeps the page. */
export const onBackPress = (hook: () => boolean | void) => register('back', hook)

/** Answers a share request for this page with its share record. */
export const onShareRequest = (hook: () => unknown) => register('share', hook)

function register<K extends keyof Page['hooks']>(kind: K, hook: Page['hooks'][K] extends Set<infer H> ? H : never): void {
  const hooks = usePage().hooks[kind] as Set<unknown>
  hooks.add(hook)
  onScopeDispose(() => hooks.delete(hook))
}
