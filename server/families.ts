/*
 * Gathers the handler tables of eleven modules in one array, the only thing exported. A further
 * table has to be both imported and listed here to become part of it.
 */
import type { Family } from './family'
import { ad } from './families/ad'
import { contact } from './families/contact'
import { lifecycle } from './families/lifecycle'
import { links } from './families/links'
import { live } from './families/live'
import { news } from './families/news'
import { place } from './families/place'
import { pre } from './families/pre'
import { upload } from './families/upload'
import { user } from './families/user'
import { zone } from './families/zone'

export const families: Family[] = [ad, contact, lifecycle, links, live, news, place, pre, upload, user, zone]
