import type { News } from '../../../src/types/news/news'

/** A text as its editor writes it; the rest of its record comes from where it stands. */
export type Text = Pick<News, 'title' | 'detail'> & Partial<Pick<News, 'id' | 'intro' | 'issup' | 'hide_head'>>
