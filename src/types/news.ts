import type { TimeValue } from './user'

/** A news item, a platform notice, a help article, a rule text or an agreement. */
export interface News {
  id: number
  /** content key, for example "news" or "notice" */
  tag: string
  tag_text?: string
  title: string
  intro?: string
  /** body as HTML */
  detail?: string
  image?: string
  /** where a news item comes from */
  source?: string
  created?: TimeValue
  updated?: TimeValue
  /** "是" on a pinned item */
  istop_text?: string
  click?: number
}
