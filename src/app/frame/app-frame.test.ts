/*
 * Mounts the real frame with two small pages and checks which life-cycle hooks run, and in what
 * order, for each way of navigating. Every page writes into one shared list, which after empties
 * before a change and reads once the change has settled. The steps of the test build on each
 * other: each starts from the stack that the one before left.
 */
import { vi, afterAll, beforeAll, expect, test } from 'vitest'
import { createApp, defineComponent, h, nextTick } from 'vue'
import * as pages from '@/runtime/pages'
import AppFrame from './app-frame.vue'

// Vitest moves this above the imports, so the user counts as known from the start.
vi.mock('../known-user', () => ({ isUserKnown: { value: true }, knowUser() {} }))

const heard: string[] = []
/**
 * Names of pages whose onBackPress returns true and so keeps them open.
 */
const refusing = new Set<string>()

/** A page that tells what it hears, under the name that its address gives it. */
const view = defineComponent(() => {
  const { name = 'tab' } = pages.usePage().options
  const tell = (what: string) => () => void heard.push(`${name} ${what}`)
  pages.onLoad((query) => tell(`load${query.x ?? ''}`)())
  pages.onReady(tell('ready'))
  pages.onShow(tell('show'))
  pages.onHide(tell('hide'))
  pages.onUnload(tell('unload'))
  pages.onBackPress(() => refusing.has(name))
  return () => h('p', name)
})

const app = createApp(AppFrame)
beforeAll(() => {
  const views = { 'pages/tab': async () => ({ default: view }), 'pages/a': async () => ({ default: view }) }
  // Both routes share one view; the name in the address tells the pages apart in the list.
  pages.installPages({ 'pages/tab': { tab: true }, 'pages/a': {} }, views, () => {})
  app.mount(document.body.appendChild(document.createElement('div')))
})
afterAll(() => app.unmount())

/** What the pages have heard after a change. */
async function after(change: () => unknown): Promise<string> {
  heard.length = 0
  await change()
  // One tick is not enough: the view arrives through a promise, and mounting and showing come
  // after it.
  for (let i = 0; i < 5; i++) await nextTick()
  return heard.join(', ')
}

test('a page hears of its life in order, and of its end once, however it goes', async () => {
  const { navigateTo, navigateBack, redirectTo, reLaunch, requestBack, switchTab } = pages
  expect(await after(() => switchTab('/pages/tab'))).toBe('tab load, tab ready, tab show')
  expect(await after(() => navigateTo('/pages/a?name=a&x=1'))).toBe('tab hide, a load1, a ready, a show')
  expect(await after(() => navigateTo('/pages/a?name=b'))).toBe('a hide, b load, b ready, b show')
  refusing.add('b')
  // The page refuses, so nothing is hidden or unloaded, and b is still on top for the next try.
  expect(await after(requestBack)).toBe('')
  refusing.clear()
  expect(await after(requestBack)).toBe('b hide, b unload, a show')
  expect(await after(() => redirectTo('/pages/a?name=c'))).toBe('a hide, a unload, c load, c ready, c show')
  expect(await after(() => navigateTo('/pages/a?name=d'))).toBe('c hide, d load, d ready, d show')
  // Nine is more than the stack holds, so going back ends at the tab. c was hidden already when d
  // opened and hears only its unload.
  expect(await after(() => navigateBack(9))).toBe('d hide, d unload, c unload, tab show')
  await after(() => navigateTo('/pages/a?name=e'))
  // The tab stayed alive below e, so it is shown without a second load; reLaunch below does unload
  // it.
  expect(await after(() => switchTab('/pages/tab'))).toBe('e hide, e unload, tab show')
  expect(await after(() => reLaunch('/pages/a?name=f'))).toBe('tab hide, tab unload, f load, f ready, f show')
})
