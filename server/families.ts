import type { Family } from './family'
import { news } from './families/news'
import { pre } from './families/pre'
import { user } from './families/user'

export const families: Family[] = [news, pre, user]
