import type { Family } from './family'
import { ad } from './families/ad'
import { news } from './families/news'
import { pre } from './families/pre'
import { upload } from './families/upload'
import { user } from './families/user'

export const families: Family[] = [ad, news, pre, upload, user]
