import type { TimeValue } from '../account/user'

/** What the platform has told a user. */
export interface Message {
  id: number
  title: string
  content: string
  created: TimeValue
  isreaded: boolean
  link?: string
}

export interface FeedbackEntry {
  /** begins with "x" on the service's side, with "u" on the user's */
  uid: string
  type: 'text' | 'image' | 'video'
  content: string
  time: string
  user?: { name?: string; phone?: string; icon?: string }
}

export const FEEDBACK_FINISHED = 10

/** What has been said about the quality inspection of a big order. */
export interface Feedback {
  status: number
  bigorder_detail: { bigordernum: string; bigordermark?: string; is_major_check?: boolean }
  /** oldest first */
  wrappedchat: FeedbackEntry[]
}

interface OfOrder {
  bigorder_id?: number | string
}

declare module '../contract' {
  interface ApiContract {
    'user/getMessageList': Call<PageRequest & { q__created__gte?: string; q__created__lte?: string }, PagedResult<Message>>
    /** all of them without `ids` */
    'user/markMessages': Call<{ ids?: string }, object>
    'user/getBigOrderFeedback': Call<OfOrder, Feedback>
    'user/sendBigOrderFeedback': Call<OfOrder & { msg: string }, FeedbackEntry>
    'new/sendBigOrderFeedback': Call<OfOrder & { msg: string; msg_type: 'image' | 'video' }, FeedbackEntry>
  }
}
