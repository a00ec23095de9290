/*
 * Answers requests for the full text of one article, trying three sources in a fixed order:
 * release notes, agreements found by tag, and the news records that seed generates. The first two
 * apply only when no id comes. All agreements share one body made from the clauses, while a news
 * body is built around the record's own title and picture. Nothing is stored, so each answer is
 * made anew.
 */
import type { News } from '../../src/types/news'
import { daysAgo, Refusal, type Family } from '../family'
import { seed } from './news'

/** Texts that are asked for by their tag alone: agreements and rules. */
const agreements: Record<string, string> = {
  privacy: '隐私政策',
  protocol: '用户服务协议',
  aftersales: '售后服务规则',
  traderule: '交易规则',
  joinorderrule: '自提点合作规则',
  collectpick: '集采提货说明',
  levelexplain: '会员等级说明',
  supprotocol: '供应商入驻协议',
}

const clauses = [
  ['适用范围', '本文适用于您在平台浏览、采购、提货和售后的全过程。继续使用即表示您已阅读并理解以下内容。'],
  ['商品与价格', '鲜切花为当日报价，价格随花市行情变化；以您提交采购单时显示的价格为准。'],
  ['配送与签收', '请在收货当天开箱验货，并保留外箱标签。24 小时内上传照片即可申请售后。'],
  ['信息保护', '我们仅收集完成交易所需的联系人、电话和地址，不会提供给无关的第三方。'],
  ['账户安全', '请妥善保管登录密码和支付密码。发现异常请立即联系平台客服。'],
  ['规则变更', '规则调整会提前七天公告。如不同意变更内容，您可以停止使用并注销账户。'],
]

const clausesAsHtml = () => clauses.map(([title, text], i) => `<p><strong>${i + 1}. ${title}</strong></p><p>${text}</p>`).join('')

function articleBody(item: News): string {
  // A record may have an empty image; it then gets no picture paragraph.
  const picture = item.image ? `<p><img src="${item.image}" alt=""></p>` : ''
  return `<p>${item.title}。</p>${picture}<p>本周花市到货量稳定，建议提前一天下单，次日清晨即可提货。</p><p>更多行情请见<a href="/pages/news/list">新闻公告</a>。</p>`
}

/** What the installed version brings. */
const versionNote = (version = '6.0', identity?: string | number) => {
  const points = identity === 'identity_supplier' ? ['库存和销量一页看全', '上架时可批量改价'] : ['首页更快，行情一眼看清', '红包、优惠券集中在卡包里', '下单时自动选用最划算的优惠']
  return { id: 90_100, tag: 'update', title: `${version} 新版本上线`, intro: `<ul>${points.map((point) => `<li>${point}</li>`).join('')}</ul>`, detail: points.map((point) => `<p>${point}。</p>`).join(''), created: daysAgo(1) }
}

export const article: Family = {
  'main/getNewsdetail': ({ id, tag, source, identity }, { origin }) => {
    if (!id && tag === 'update') return versionNote(source, identity)
    // An unknown tag gives undefined here and falls through to the news records.
    const title = !id && tag && agreements[tag]
    if (title) return { id: 90_001, tag: tag!, tag_text: title, title, detail: clausesAsHtml(), created: daysAgo(90), updated: daysAgo(30) }
    // The id may come as text: '10001' finds the first notice. By tag alone, the first record of
    // that tag is taken.
    const found = seed(origin).find((item) => (id ? item.id === Number(id) : item.tag === tag))
    if (!found) throw new Refusal('内容不存在或已下架')
    return { ...found, detail: articleBody(found) }
  },
}
