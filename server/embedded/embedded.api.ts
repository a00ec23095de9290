/*
 * Offers small web programs as zip packages: one call tells the package's address for an `appid`,
 * and the file route builds that zip on request. Both look into `programs`, so an entry there is
 * enough for a new program. The page within draws its rows from JSON and expects its host to
 * supply a global `vandoro`.
 */
import { strToU8, zipSync } from 'fflate'
import { serveFiles } from '../core/files'
import { handle, Refusal } from '../core/handlers'

const VERSION = '1.0.0'

/**
 * Keys may hold only letters, digits and underscores, or the route's pattern will not match their
 * package.
 */
const programs = new Map<string, { title: string; icon: string; rows: Record<string, string> }>([
  ['zerva', { title: '卖家后台', icon: 'storefront', rows: { 今日订单: '18 笔', 待配货: '5 笔', 在售花材: '42 种' } }],
  ['academy', { title: '花艺课堂', icon: 'graduation-cap', rows: { 玫瑰的醒花与养护: '12 分钟', 螺旋花束入门: '25 分钟' } }],
  ['ledger', { title: '花店记账本', icon: 'notebook', rows: { 本月进货: '￥8260.00', 本月销售: '￥19480.00' } }],
  ['test', { title: '测试小程序', icon: 'notebook', rows: { 版本: VERSION } }],
])

const style = `body{margin:0;padding:12px;background:#f4f5f7;color:#1f2329;font:15px/1.5 sans-serif}
dl{margin:0;padding:0 16px;border-radius:12px;background:#fff}dl div{display:flex;justify-content:space-between;padding:14px 0}
dd{margin:0;color:#565d67}p{color:#676e78;font-size:12px;text-align:center;overflow-wrap:anywhere}
button{width:100%;height:44px;border:0;border-radius:22px;background:#10bc56;color:#fff;font:inherit}`

/**
 * Runs inside the unpacked page, not on the server. The page loads it after the elements it looks
 * up, so they exist by then.
 */
const script = `fetch('data/rows.json').then((reply) => reply.json()).then((rows) => {
  document.querySelector('dl').innerHTML = Object.entries(rows).map(([name, value]) => '<div><dt>' + name + '<dd>' + value + '</div>').join('')
})
document.querySelector('p').textContent = '页面 /' + vandoro.path + ' · 来自 ' + vandoro.extraData._from
document.querySelector('button').onclick = vandoro.close`

handle({
  'pre/getUniMpInfo': ({ appid }, { origin }) => {
    const program = programs.get(appid)
    if (!program) throw new Refusal('小程序不存在')
    return {
      uniid: `mp-${appid}`,
      version: VERSION,
      wgturl: `${origin}/packages/${appid}.zip`,
      icon: `${origin}/icons/${program.icon}.webp`,
    }
  },
})

serveFiles(/^\/packages\/\w+\.zip$/, ({ pathname }, response) => {
  // Cuts the key out of the path: "/packages/zerva.zip" gives "zerva".
  const program = programs.get(pathname.slice('/packages/'.length, -'.zip'.length))
  if (!program) return void response.writeHead(404).end()
  const page = `<meta name="viewport" content="width=device-width"><title>${program.title}</title><link rel="stylesheet" href="app.css">
    <dl></dl><p></p><button>返回Vandoro</button><script src="./app.js"></script>`
  // The keys are the paths inside the zip and must agree with the links in the page and the
  // `fetch` in the script.
  const files = { 'index.html': page, 'app.css': style, 'app.js': script, 'data/rows.json': JSON.stringify(program.rows) }
  response.setHeader('Content-Type', 'application/zip')
  // The zip function takes bytes, so each text is encoded as UTF-8 first.
  response.end(zipSync(Object.fromEntries(Object.entries(files).map(([name, text]) => [name, strToU8(text)]))))
})
