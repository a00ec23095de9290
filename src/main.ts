/*
 * Boots the app. Pages, the handling of refusals and the error handlers are set up first; then
 * start() readies history, early answers and styles, each awaited in turn, and mounts the frame.
 * Work that the first page can do without, launchApp() and thinkOfOthers(), is put off until after
 * the mount.
 */
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { routeError } from './app/errors'
import AppFrame from './app/frame/app-frame.vue'
import { fetchAhead, provideView } from './app/frame/page-view'
import { startAnew } from './app/fresh-start'
import { noteLaunchLink } from './app/launch-link'
import { likelyNext, pages, pageViews } from './app/routes'
import 'virtual:uno.css'
import { followUser } from './app/user-change'
import HomePage from './pages/home/home.vue'
import { whenShown } from './runtime/drawing'
import { firstPageSettled } from './runtime/first-page'
import { keepFieldsInView, keepPageSize, measureWindow } from './runtime/keyboard'
import { insistOnCode } from './runtime/need-code'
import './base.css'
import { onHookError, ENTRY_PAGE, installPages } from './runtime/pages'
import { startHistory, syncHistory } from './runtime/pages/history'
import { mayRestartAgain } from './runtime/restart'
import { readySound } from './runtime/sound'
import { applyStyles } from './runtime/styles'
import { isFramedByItself, isFramedByStranger } from './runtime/web/framed'
import { askAccount } from './services/api/account'
import { leadRefusals } from './services/api/failure'
import { answeredAhead, forgetAhead } from './services/api/request'
import { $goto } from './services/links/goto'

installPages(pages, pageViews, () => void syncHistory())
provideView('pages/home/home', HomePage)

// A restart happens only while mayRestartAgain() allows it; otherwise the call does nothing.
leadRefusals({ open: $goto, restart: () => mayRestartAgain() && startAnew(), reloadUser: askAccount })

const app = createApp(AppFrame)
app.use(createPinia())
app.config.errorHandler = routeError
onHookError(routeError)

// replaceChildren() without arguments empties the body, and start() is not run, so nothing is
// mounted in such a frame.
if (isFramedByStranger() || isFramedByItself()) document.body.replaceChildren()
else void start()

async function start(): Promise<void> {
  followUser()
  await startHistory(ENTRY_PAGE)
  noteLaunchLink()
  // a page that has its contents is drawn once, not first without them
  await answeredAhead(150)
  // Must come before the mount, or the first drawing could lack its styles.
  await applyStyles()
  measureWindow()
  app.mount('#app')
  keepPageSize()
  keepFieldsInView()
  readySound()
  // the first page is drawn before the app looks after itself
  whenShown(launchApp, 500)
  // the first page has its contents before others are thought of
  void firstPageSettled.then(thinkOfOthers)
}

function thinkOfOthers(): void {
  forgetAhead()
  fetchAhead(likelyNext)
}

/** it waits for no styles */
const NOTHING_DRAWN = Promise.resolve()

/**
 * The dynamic import asks for the launch code only now, after the mount. NOTHING_DRAWN is already
 * resolved, so it holds nothing up.
 */
async function launchApp(): Promise<void> {
  const { launch } = await insistOnCode(() => import('./app/launch'), NOTHING_DRAWN)
  launch()
}
