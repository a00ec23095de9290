/*
 * Serves small HTML pages from the tables below. The path picks the page: first as a whole among
 * the offices, then by its last part among the pages, and what is left under /me/ gets one common
 * notice. A path that matches none of these ends in a 404.
 */
import { serveFiles, type FileHandler } from '../core/files'

/**
 * Keyed by the last part of the path, so /h5/rules and /page/rules show the same page.
 */
const pages: Record<string, { title: string; body: string }> = {
  market: {
    title: '斗南花市行情',
    body: `<h1>今日行情</h1><p>红玫瑰 A 级 18.50 元/扎，比昨天低 0.50 元。洋桔梗供应充足，绣球略有上涨。</p>
      <p><a href="/h5/rules">交易规则</a></p><p><a href="/me/coupon/">我的优惠券</a></p>`,
  },
  rules: { title: '交易规则', body: '<h1>交易规则</h1><p>每天 18:00 截单，次日凌晨发车。签收后 24 小时内可以申请售后。</p>' },
  'apply-openvip.html': { title: 'VIP申请', body: '<h1>VIP申请</h1><p>客服会在一个工作日内联系您。</p>' },
  'apply-supplier.html': { title: '我要供货', body: '<h1>我要供货</h1><p>请准备营业执照和花材照片，审核需要一至三个工作日。</p>' },
  'apply-shopseller.html': {
    title: '我要开旗舰店',
    body: '<h1>我要开旗舰店</h1><p>请准备营业执照和品牌授权书，审核需要一至三个工作日。</p>',
  },
  'collectpick.html': {
    title: '供应链支持',
    body: '<h1>供应链支持</h1><p>长期用花、婚礼大单可以由基地直供，客服会在一个工作日内联系您。</p>',
  },
  'diycollectionspokesman.html': {
    title: '专属定制',
    body: '<h1>专属定制</h1><p>请拨打 4000000000，告诉我们您想推荐的品种和数量，我们为您找基地。</p>',
  },
  'tmstore.html': { title: '在线客服', body: '<h1>在线客服</h1><p>服务时间 9:00-22:00，也可以拨打 4000000000。</p>' },
  closed: { title: '内部页面', body: '<h1>内部页面</h1>' },
}

const moved = { title: '我的', body: '<p>请在应用中查看</p>' }
/** the start pages of the sellers' offices */
const offices: typeof pages = {
  '/shop/me/': { title: '旗舰店后台', body: '<h1>旗舰店后台</h1><p>今日订单 6 笔，待发货 2 笔。</p>' },
  '/sup/': { title: '卖家后台', body: '<h1>卖家后台</h1><p>今日订单 18 笔，待配货 5 笔。</p>' },
}

/** A few pages of the marketplace's web site; "closed" does not let itself be shown inside another page. */
const serveWebPage: FileHandler = ({ pathname }, response) => {
  // A path that ends in a slash gives an empty name: /me/coupon/ finds nothing in the tables and
  // falls through to the notice. That is why the offices, whose paths end that way, are looked up
  // by the whole path.
  const name = pathname.slice(pathname.lastIndexOf('/') + 1)
  const page = offices[pathname] ?? pages[name] ?? (pathname.startsWith('/me/') ? moved : undefined)
  if (!page) return void response.writeHead(404).end()
  // Headers have to be set before end(), which sends them off with the body.
  if (name === 'closed') response.setHeader('X-Frame-Options', 'DENY')
  response.setHeader('Content-Type', 'text/html; charset=utf-8')
  response.end(
    `<!doctype html><meta name="viewport" content="width=device-width"><title>${page.title}</title>` +
      `<style>body{margin:20px;font:16px/1.7 sans-serif;color:#1f2329}h1{font-size:22px}a{color:#0a8f40}</style>${page.body}`,
  )
}

// The lookahead leaves out paths whose second part is "export": /shop/export/a does not match,
// /shop/me/ does.
serveFiles(/^\/(h5|page|me|shop|sup|tools)\/(?!export\/)/, serveWebPage)
