/*
 * Serves the public list of open pickup sites, a user's own application and site, and the keeper's
 * edits. It also hooks into the application flow for the kind 'pickupsite'. Edits and applications
 * both pass through `checked`, which refuses bad input before anything is stored. An application
 * waits in `inReview`, held for each account, and blocks a second one.
 */
import { SITE_CLOSED, type SiteRecord } from '../../src/types/sites/site.api'
import { onApplication } from '../account/applications.api'
import { userSlice } from '../core/devices'
import { daysAgo, handle, paged, Refusal, signedIn } from '../core/handlers'
import { between, ordersAt } from './customers'
import { openSites, ownSite, siteOf } from './pickup-sites'

/**
 * An object rather than the bare record, so that a handler can fill `inReview` in place.
 */
const applications = userSlice((): { inReview?: object } => ({}))

/**
 * Returns six named fields and nothing else, so an id, a status or coordinates sent along cannot
 * slip into a site through it.
 */
function checked({ fullname, name, principal, telphone = '', areanames, address }: SiteRecord) {
  if (!name?.trim()) throw new Refusal('请填写名称')
  if (!principal?.trim()) throw new Refusal('请填写负责人')
  // Between 7 and 13 digits or hyphens; an absent number is an empty text and fails.
  if (!/^[\d-]{7,13}$/.test(telphone)) throw new Refusal('请填写正确的联系电话')
  return { fullname, name, principal, telphone, areanames, address }
}

handle({
  'user/getUserPickupsitelist': ({ keyword = '', ...request }, context) => {
    signedIn(context)
    const today = daysAgo(0).date
    // The three texts are joined, so a keyword may match any of them; an empty one matches every
    // site.
    const sites = openSites(context.device).filter(({ name, areanames, address }) =>
      `${name}${areanames}${address}`.includes(keyword.trim()),
    )
    // Today is both ends of the range, so `order_count` covers this day alone.
    return paged(
      sites.map((site) => ({ ...site, order_count: between(ordersAt(context.device, site), today, today).length })),
      request,
    )
  },
  'user/getApplyPickupsite': (_request, context) => {
    const account = signedIn(context)
    // Null instead of undefined, because JSON leaves out undefined keys.
    return {
      applypickupsite: applications(context.device, account).inReview ?? null,
      mypickupsite: siteOf(context.device, account) ?? null,
    }
  },
  'user/setPickupsiteInfo': (record, context) => {
    const site = ownSite(context)
    // The site to edit comes from the account; the id sent is only compared with it, never used to
    // pick a site.
    if (site.id !== Number(record.id)) throw new Refusal('只能修改自己的拼单点')
    // Changes the shared object, so the lists show the edit at once. `checked` runs first, and its
    // refusal leaves the site as it was. A status other than `SITE_CLOSED` is stored as 0, open.
    Object.assign(site, checked(record), { status: Number(record.status) === SITE_CLOSED ? SITE_CLOSED : 0 })
    // The coordinates change together, and stay as they are when no latitude is sent.
    if (record.latitude) Object.assign(site, { latitude: Number(record.latitude), longitude: Number(record.longitude) })
    return { id: site.id }
  },
})

onApplication('pickupsite', (record, context) => {
  const account = signedIn(context)
  const own = applications(context.device, account)
  if (own.inReview || siteOf(context.device, account)) throw new Refusal('请不要重复申请')
  // If `checked` throws, `inReview` stays unset and the user can apply again.
  own.inReview = checked(record)
  return { id: account.id }
})
