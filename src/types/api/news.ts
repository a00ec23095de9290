import type { News } from '../news'
import type { PageRequest } from './contract'

export interface NewsListRequest extends PageRequest {
  q__tag: string
  q__title__icontains: string
}

/** How often a feature under construction was cheered for. */
export interface CheerCounts {
  total_me: number
  today_me: number
  total: number
  today: number
}

declare module './contract' {
  interface ApiContract {
    'main/getNewsList': Call<NewsListRequest, PagedResult<News>>
    'main/comeOnBaby': Call<{ title: string }, CheerCounts>
  }
}
