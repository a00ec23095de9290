/*
 * Answers requests for a single text and handles the signing of agreements. A lookup goes first to
 * the library, whose texts pass through withContract to gain the caller's signature state, and
 * then to the seeded news list, whose records get their body from opened. Signing stores a
 * contract that contractOf later finds again for the same user.
 */
import type { News } from '../../src/types/news/news'
import { daysAgo, Refusal, handle, signedIn } from '../core/handlers'
import { vipArticles } from '../membership/terms'
import { agreements } from './articles/agreements'
import { company } from './articles/company'
import { helps, notices } from './articles/notices'
import { rules } from './articles/rules'
import { stories } from './articles/stories'
import { updates } from './articles/updates'
import { contractOf, sign, withContract } from './contracts'
import { seed } from './news.api'

/** Texts that are asked for by their tag alone. */
const library = Object.entries({ ...agreements, ...rules, ...company, ...vipArticles }).map(([tag, text], i): News => ({
  id: 90_001 + i,
  tag,
  tag_text: text.title,
  click: 1260 + i * 37,
  created: daysAgo(90),
  updated: daysAgo(30),
  ...text,
}))

const sections: Record<string, string> = { news: '新闻资讯', archive: '新闻资讯', notice: '平台公告', help: '帮助中心', update: '版本更新' }
/**
 * Seeded records carry just a title, and many share one, so the title is the key to the body. Two
 * texts with the same title would both show the later body.
 */
const bodies = new Map([...stories, ...notices, ...helps, ...updates].map(({ title, detail }) => [title, detail]))

/** An entry of the news list with its text. */
const opened = (item: News): News => ({
  ...item,
  tag_text: sections[item.tag],
  detail: bodies.get(item.title),
  updated: item.created,
  click: 86 + ((item.id * 137) % 2400),
})

/** What the installed version brings. */
const versionNote = (version = '6.0', identity?: string | number): News => {
  const points =
    identity === 'identity_supplier'
      ? ['库存和销量一页看全', '上架时可批量改价']
      : ['首页更快，行情一眼看清', '红包、优惠券集中在卡包里', '下单时自动选用最划算的优惠']
  const intro = `<ul>${points.map((point) => `<li>${point}</li>`).join('')}</ul>`
  return {
    id: 90_100,
    tag: 'update',
    tag_text: '版本更新',
    title: `${version} 新版本上线`,
    intro,
    detail: intro,
    click: 3618,
    created: daysAgo(1),
    updated: daysAgo(1),
  }
}

handle({
  'main/getNewsdetail': ({ id, tag, source, identity }, context) => {
    // Must come before the lookup, since the seeded list has records tagged update too; here
    // source carries the version.
    if (!id && tag === 'update') return versionNote(source, identity)
    // An id outweighs the tag; with a tag alone the first match wins.
    const isWanted = (item: News) => (id ? item.id === Number(id) : item.tag === tag)
    const text = library.find(isWanted)
    if (text) return withContract(text, context)
    const found = seed(context.origin).find(isWanted)
    if (!found) throw new Refusal('内容不存在或已下架')
    return opened(found)
  },
  'main/getSupProtocolDetail': (_request, context) => {
    // The result is unused: the call stops a caller without an account, whom withContract would
    // hand the plain agreement.
    signedIn(context)
    return withContract(
      library.find(({ issup }) => issup)!,
      context,
    )
  },
  'user/getUserContract': ({ id }, context) => {
    const { newsid, version, signature } = contractOf(context, id)
    // The intro of an agreement is its current version, so it is replaced by the version that was
    // signed.
    return { ...library.find((text) => text.id === newsid)!, intro: version, signature }
  },
  'user/saveUserContract': ({ signature, newsid, version = '' }, context) => {
    // Keeps contracts tied to library texts, which user/getUserContract relies on when it looks
    // the text up again.
    if (!library.some((text) => text.id === Number(newsid) && text.issup)) throw new Refusal('该协议不需要签名')
    if (!signature) throw new Refusal('请签名')
    return { id: sign(context, { newsid: Number(newsid), version, signature }).id }
  },
})
