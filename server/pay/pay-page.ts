/*
 * Serves the logos of the pay types and the bank's cashier page. A GET of the cashier shows the
 * amount and a button, whose script sends a POST to the same address. The POST pays the order and
 * answers with the page again, which replaces the body. Whether it is paid is read from the order,
 * so a reload shows the present state.
 */
import { icons } from '@iconify-json/ph'
import { serveFiles, type FileHandler } from '../core/files'
import { payOrder, payOrderByKey } from './pay-orders'

/**
 * The keys are those of the pay types, which `payTypesFor` puts into the logo addresses.
 */
const logos: Record<string, [icon: string, colour: string]> = {
  balance: ['wallet-fill', '#10bc56'],
  wxpay: ['chat-circle-dots-fill', '#1aad19'],
  alipay: ['device-mobile-fill', '#1677ff'],
  bankweb: ['bank-fill', '#c8102e'],
  bankcard: ['credit-card-fill', '#e87400'],
  transfer: ['arrows-left-right-bold', '#5b6b8c'],
  expay: ['users-fill', '#8a4fd8'],
  wxa: ['circles-four-fill', '#1aad19'],
  jdpay: ['qr-code-bold', '#e5382d'],
}

/** The logo of a pay type, as "/pay/logo/<key>". */
const drawPayLogo: FileHandler = ({ pathname }, response) => {
  // '/pay/logo/wxpay' gives 'wxpay'. A key that is not listed gets the default icon, not an error.
  const [icon, colour] = logos[pathname.slice(pathname.lastIndexOf('/') + 1)] ?? ['hand-coins-fill', '#565d67']
  response.setHeader('Content-Type', 'image/svg+xml')
  // A day in seconds: a changed logo may take that long to show.
  response.setHeader('Cache-Control', 'max-age=86400')
  // The icons are drawn on a 256 grid. Scaled by 1.125 they measure 288, which leaves 96 on each
  // side of the 480 square.
  response.end(
    `<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96" viewBox="0 0 480 480"><rect width="480" height="480" rx="120" fill="${colour}"/>` +
      `<g transform="translate(96 96) scale(1.125)" color="#fff">${icons.icons[icon]?.body ?? ''}</g></svg>`,
  )
}

const style =
  'body{margin:0;padding:48px 20px;font:16px/1.6 -apple-system,"PingFang SC","Noto Sans CJK SC",sans-serif;color:#1f2329;text-align:center}' +
  'h1{margin:8px 0 32px;font-size:40px}p{margin:0;color:#565d67}' +
  'button{width:100%;height:48px;border:0;border-radius:24px;background:#c8102e;color:#fff;font:inherit}'

/** Pays, and shows the answer in the same page: one more entry in the history would be a step back that shows nothing new. */
const SEND = `event.preventDefault();fetch('',{method:'POST'}).then((reply)=>reply.text()).then((page)=>{document.body.innerHTML=page}).catch(()=>location.reload())`

/** The bank's payment page of an order: it is paid when its button is tapped. */
const serveCashier: FileHandler = ({ searchParams }, response, request) => {
  const order = payOrderByKey(searchParams.get('key'))
  if (!order) return void response.writeHead(404).end()
  let note = ''
  try {
    // An order that is already paid returns its earlier result here, so a second tap takes no
    // money again.
    if (request.method === 'POST') payOrder(order)
  } catch (error) {
    // The failure goes into the page instead of an error status, and the button stays for another
    // try.
    note = (error as { msg?: string }).msg ?? '支付失败'
  }
  response.setHeader('Content-Type', 'text/html; charset=utf-8')
  // Built after the attempt to pay, so the answer to a POST already shows success.
  response.end(
    `<!doctype html><html lang="zh"><meta name="viewport" content="width=device-width"><title>网银支付</title><style>${style}</style>` +
      `<p>支付单 ${order.id}</p><h1>￥${order.money.toFixed(2)}</h1>` +
      (order.paid
        ? '<p role="status">支付成功，请返回商家</p>'
        : `<form onsubmit="${SEND}"><button>确认付款</button></form><p role="status">${note}</p>`),
  )
}

serveFiles(/^\/pay\/logo\//, drawPayLogo)
serveFiles(/^\/pay\/cashier$/, serveCashier)
