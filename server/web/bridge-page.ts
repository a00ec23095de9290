/*
 * Serves a page with a button for each sample message to the app's bridge. A click hands the
 * message to the bridge object if the window has one, and otherwise navigates to an address that
 * carries it as base64 JSON. Replies arrive through a global callback or the location hash, and
 * both ways end in the list on the page.
 */
import { serveFiles } from '../core/files'

/**
 * Each key is the caption of a button. The messages are written into the page as JSON, so they can
 * hold plain data only.
 */
const messages: Record<string, object> = {
  扫码: { action: 'scan' },
  选择位置: { action: 'selloc', latitude: 24.9, longitude: 102.79 },
  打印标签: {
    action: 'print',
    data: { type: 'label', content: '红玫瑰 A级 $count扎', fields: [{ field: 'count', title: '扎数', type: 'int', value: 10 }] },
  },
  获取令牌: { action: 'authToken', data: { scope: 'demo' } },
  开始NFC: { action: 'startNfc' },
  停止NFC: { action: 'stopNfc' },
  播报: { action: 'tts', text: '您有新的订单' },
  调用服务: { action: 'call', func: '$toast', args: ['来自网页的提示'] },
  应用授权: { action: 'startAppAuth', tag: 'partnerapp' },
  函数回调: { action: 'tts', text: '收到', _cbk: 'page_cbk2_1' },
  打开新闻: { action: 'goto', url: '/news/' },
  打开新闻并关闭: { action: '$goto', url: '/pages/news/list', autoclose: 0 },
  未知动作: { action: 'fly' },
  关闭网页: { action: 'close' },
}

const style = `body{margin:0;padding:16px;font:15px/1.5 sans-serif;color:#1f2329}h1{margin:0 0 12px;font-size:20px}
nav{display:grid;grid-template-columns:1fr 1fr;gap:8px}button{height:42px;border:1px solid #d9dce1;border-radius:8px;background:#fff;font:inherit}
ol{padding-left:24px;color:#565d67;font:12px/1.6 monospace;overflow-wrap:anywhere}`

/**
 * The text is encoded to UTF-8 bytes first because `btoa` throws on characters above 255, which
 * the Chinese texts contain. `_cbk` stands before the spread, so a message with its own callback
 * name keeps it.
 */
const script = `
const send = (message) => window.VandoroBridge
  ? VandoroBridge.send(message)
  : location.assign('https://bridge.vandoro.invalid/' + btoa(String.fromCharCode(...new TextEncoder().encode(JSON.stringify(message)))))
const show = (data) => document.querySelector('ol').appendChild(document.createElement('li')).append(JSON.stringify(JSON.parse(atob(decodeURIComponent(data)))))
Object.assign(window, { send, page_cbk2_1: show })
addEventListener('hashchange', () => show(/__res_p=([^&]*)/.exec(location.hash)[1]))
for (const [name, message] of Object.entries(${JSON.stringify(messages)})) {
  const button = document.querySelector('nav').appendChild(document.createElement('button'))
  button.textContent = name
  button.onclick = () => send({ _cbk: 'answer', ...message })
}`

const LOOPBACK = ['localhost', '127.0.0.1']

/** The origin that `?app=` names, if it is of the machine that serves the page: a stranger's script would run as ours. */
function appOrigin({ searchParams, hostname }: URL): string | undefined {
  const app = searchParams.get('app')
  // `new URL` would throw on text that does not parse, so that is sorted out first.
  if (!app || !URL.canParse(app)) return undefined
  const { protocol, origin, hostname: named } = new URL(app)
  const isOwn = named === hostname || (LOOPBACK.includes(named) && LOOPBACK.includes(hostname))
  return isOwn && protocol.startsWith('http') ? origin : undefined
}

/** A web page that tries every action of the app's bridge. Inside an app of another origin it needs "?app=" and that origin. */
serveFiles(/^\/t1\.html$/, (url, response) => {
  const app = appOrigin(url)
  response.setHeader('Content-Type', 'text/html; charset=utf-8')
  // The nav and the list stand before the inline script, which appends the buttons as soon as it
  // runs. Without an accepted origin no bridge script is loaded.
  response.end(
    `<!doctype html><meta name="viewport" content="width=device-width"><title>网页接口测试</title><style>${style}</style>` +
      `${app ? `<script src="${app}/bridge.js"></script>` : ''}<h1>网页接口测试</h1><nav></nav><ol></ol><script>${script}</script>`,
  )
})
