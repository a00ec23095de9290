import type { PageRequest } from '../contract'
import type { News } from './news'

export interface NewsListRequest extends PageRequest {
  q__tag: string
  q__title__icontains?: string
  q__subtype?: string
  /** whose update log is wanted */
  identity?: 'supplier' | 'user'
}

/** Asks for one text: by its id, or the newest one of a tag. */
export interface NewsDetailRequest {
  id?: string | number
  tag?: string
  /** sub-station, for texts of its own */
  whid?: string | number
  source?: string
  identity?: string | number
}

/** How often a feature under construction was cheered for. */
export interface CheerCounts {
  total_me: number
  today_me: number
  total: number
  today: number
}

declare module '../contract' {
  interface ApiContract {
    'main/getNewsList': Call<NewsListRequest, PagedResult<News>>
    'main/getNewsdetail': Call<NewsDetailRequest, News>
    'main/comeOnBaby': Call<{ title: string }, CheerCounts>
  }
}
