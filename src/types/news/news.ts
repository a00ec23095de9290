import type { TimeValue } from '../account/user'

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
  /** shows neither time nor read count */
  hide_head?: boolean
  /** the supplier agreement, which is signed by hand */
  issup?: boolean
  /** how the signed-in user stands to an agreement that is signed */
  contract?: ContractState | null
  /** address of the user's signature */
  signature?: string | null
}

export interface ContractState {
  /** id of the signed contract; none before the first signature */
  uc_id?: number | string | null
  /** what was signed is the current version */
  islast?: boolean
}
