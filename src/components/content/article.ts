import { $substring } from '@/services/format/text'
import type { ShareData } from '@/types/app/share'
import type { News } from '@/types/news/news'

/** stands for an embedded page; a tap on it opens that page */
const PLACEHOLDER = new URL('./static/images/embedded.svg', document.baseURI).href

/** inside a tag the entity is left to the browser: a quotation mark would end a value there */
const TAG_OR_QUOTE = /<[^>]*>|&quot;?/g
const FRAME = /<iframe.*?<\/iframe>/g

/** The value as it is written, with its quotes. One that no blank follows is none. */
const written = (frame: string, name: string) => new RegExp(`${name}=([^\\s>]+)\\s`).exec(frame)?.[1]

function frameAsLink(frame: string): string {
  const source = written(frame, 'src')?.replace(/^(["']?)\/\//, '$1https://')
  if (!source) return frame
  const width = written(frame, 'width') ?? '"90%"'
  const height = written(frame, 'height') ?? '"200px"'
  return `<a href=${source}><img src="${PLACEHOLDER}" alt="打开嵌入内容" width=${width} height=${height}></a>`
}

/** The body of a record as it is shown: embedded pages have become links to them. */
export const articleBody = (news: Pick<News, 'detail'> | null): string =>
  String(news?.detail ?? '')
    .replace(TAG_OR_QUOTE, (found) => (found.startsWith('<') ? found : '"'))
    .replace(FRAME, frameAsLink)

/** What others see of a record that is shared with them. */
export const articleShare = (news: News): ShareData => ({
  title: news.title,
  content:
    news.intro ||
    $substring(
      articleBody(news)
        .replace(/<[^>]*>/g, '')
        .trim(),
      100,
      '',
    ),
  imageUrl: news.image,
  path: `/pages/news/detail?id=${news.id}`,
  objid: news.id,
  model: 'News',
})
