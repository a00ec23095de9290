import { readFileSync } from 'node:fs'
import { createServer } from 'node:http'
import { gzipSync } from 'node:zlib'

const vue = gzipSync(readFileSync('node_modules/vue/dist/vue.runtime.global.prod.js'))
const rows = JSON.stringify(Array.from({ length: 12 }, (_, id) => ({ id, name: `卡罗拉 红色 A级 ${id}`, price: 20 + id })))

const PAGE = `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width"><div id="app"></div>
<script src="/vue.js"></script>
<script>
  fetch('/rows').then((reply) => reply.json()).then((rows) => {
    const { createApp, h } = Vue
    const row = ({ id, name, price }) => h('article', { 'data-goods': id }, [h('h3', name), h('p', '￥' + price), h('button', '采购')])
    createApp(() => h('main', { class: 'page', 'data-shown': '' }, rows.map(row))).mount('#app')
  })
</script>`

/** The least that a list of goods on the same framework can be. The machine is noisy: times are judged by their ratio to it. */
export async function serveReference() {
  const server = createServer(({ url }, response) => {
    if (url === '/vue.js') response.setHeader('Content-Encoding', 'gzip').end(vue)
    else response.setHeader('Content-Type', 'text/html').end(url === '/rows' ? rows : PAGE)
  })
  await new Promise((resolve) => server.listen(0, '127.0.0.1', resolve))
  return `http://localhost:${server.address().port}/`
}
