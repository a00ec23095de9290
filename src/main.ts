import 'virtual:uno.css'
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import AppFrame from './app/frame/app-frame.vue'
import { fetchAhead, provideView } from './app/frame/page-view'
import { routeError } from './app/errors'
import './base.css'
import { ENTRY_PAGE, likelyNext, pages, pageViews } from './pages'
import HomePage from './pages/home/home.vue'
import { afterDrawing, whenIdle } from './runtime/drawing'
import { keepFieldsInView, keepPageSize } from './runtime/keyboard'
import { installPages } from './runtime/pages'
import { startHistory, syncHistory } from './runtime/pages/history'
import { answeredAhead } from './services/api-request'

installPages(pages, pageViews, () => void syncHistory())
provideView('pages/home/home', HomePage)

const app = createApp(AppFrame)
app.use(createPinia())
app.config.errorHandler = routeError
await startHistory(ENTRY_PAGE)
// a page that has its contents is drawn once, not first without them
await answeredAhead(150)
app.mount('#app')
keepPageSize()
keepFieldsInView()

// the first page is drawn before the app looks after itself
afterDrawing(() => whenIdle(() => void import('./app/launch').then(({ launch }) => launch()), 500))
// the first page has its contents before others are thought of
window.addEventListener('load', () => setTimeout(() => fetchAhead(likelyNext), 2000))
