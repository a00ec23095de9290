import { toBuffer } from 'qrcode'
import { serveFiles } from '../core/files'
import { handle } from '../core/handlers'

handle({
  'main/getWXAPageScene': ({ page }, { origin }) => ({
    codeimg: `${origin}/utils/wxacode?link=${encodeURIComponent(new URL(String(page), origin).href)}`,
  }),
})

/** Only WeChat draws real mini-program codes. This one is a green QR code, so that it still leads to its page. */
serveFiles(/^\/utils\/wxacode$/, async ({ searchParams }, response) => {
  const link = searchParams.get('link')
  if (!link) return void response.writeHead(400).end()
  response.setHeader('Content-Type', 'image/png').end(await toBuffer(link, { width: 400, margin: 2, color: { dark: '#06602b' } }))
})
