/*
 * Lets a user hand a task of his own to others by a QR code, and look over or take back what he
 * gave. A checked scope becomes an invitation under a random key, and joining with that key turns
 * it into an acceptance. Both sit in the grant book of the device, which all handlers but the one
 * that lists the targets work on. An invitation runs out by time, while an acceptance is marked as
 * withdrawn and kept.
 */
import { randomUUID } from 'node:crypto'
import { asList } from '../../src/services/format/list'
import type { GrantRequest } from '../../src/types/app/share'
import { GRANT_VALID } from '../../src/types/grants/grant.api'
import { now } from '../core/clock'
import { DAY, daysAgo, handle, paged, Refusal, signedIn, timeValue, type Context } from '../core/handlers'
import { bigOrderOf, bigOrdersOf } from '../orders/orders'
import { avatarOf } from '../sites/avatars'
import { ownDeliveries } from '../sites/deliveries'
import { grantBook, type Scope } from './grants'

const TARGETS = { scanorder: { title: '扫码核单', icon: 'scan' }, deliveryorder: { title: '订单配送', icon: 'truck' } }

/** Nobody can grant what he may not do himself. */
function scopeOf({ target, data }: GrantRequest, context: Context): Scope {
  const account = signedIn(context)
  // The stored id comes from the order that was found for this account, not straight from the
  // request.
  if (target === 'scanorder') return { target, boid: bigOrderOf(context.device, account, data?.boid).id }
  // Any target other than the two is refused here too, so the lines below deal with a delivery
  // only.
  if (target !== 'deliveryorder' || !ownDeliveries(context.device, account)) throw new Refusal('您不能授权该功能')
  // Only the shape counts: 2024-01-31 passes and 2024-1-31 does not. A missing date becomes the
  // text "undefined" and is refused as well.
  if (!/^\d{4}-\d\d-\d\d$/.test(String(data?.date))) throw new Refusal('请选择日期')
  return { target, date: String(data.date), pickupsites: asList(data.pickupsites as number[]).map(Number) }
}

const pathOf = (scope: Scope) =>
  scope.target === 'scanorder' ? `/pages/me/order/scan?boid=${scope.boid}` : `/pages/me/order/delivery?date=${scope.date}`
const joinPath = (key: string) => `/pages/tauth/join?key=${key}`
/**
 * The page address is encoded as a whole, so that its own ? and & do not end the text parameter
 * early.
 */
const qrcodeOf = ({ origin }: Context, path: string) => `${origin}/utils/qrcode?text=${encodeURIComponent(origin + path)}`

/**
 * Expired grants stay in, as the list shows them with their own status. Withdrawn ones drop out,
 * so withdrawing the same grant twice is refused.
 */
function given(context: Context) {
  const { id } = signedIn(context)
  return grantBook(context.device).accepted.filter(({ invitation, withdrawn }) => invitation.granter.id === id && !withdrawn)
}

handle({
  'user/getTAuthTargets': (_request, context) => {
    const account = signedIn(context)
    const data = { keyword: '', date: daysAgo(0).date, pickupsites: [] }
    const delivery = ownDeliveries(context.device, account) ? [{ title: '今日订单配送', target: 'deliveryorder' as const, data }] : []
    const orders = bigOrdersOf(context.device, account).filter(({ status }) => status >= 0)
    const scans = orders.map(({ id, bigordernum }) => ({
      title: `扫码核单 ${bigordernum}`,
      target: 'scanorder' as const,
      subtitle: bigordernum,
      data: { boid: id },
    }))
    return { items: [...delivery, ...scans] }
  },
  'user/readyTAuthShare': (request, context) => {
    const [granter, scope, key] = [signedIn(context), scopeOf(request, context), randomUUID()]
    grantBook(context.device).invitations.set(key, { granter, scope, subtitle: request.subtitle, ends: now() + DAY })
    const { title } = TARGETS[scope.target]
    return {
      title: `授权${title}`,
      qrcode: qrcodeOf(context, joinPath(key)),
      tips: '请对方扫码接受授权，24 小时内有效',
      share: { title: `${granter.user.name}邀请您协助${title}`, path: joinPath(key) },
    }
  },
  'user/readyTAuthJoin': ({ key = '', join }, context) => {
    const grantee = signedIn(context)
    const { invitations, accepted } = grantBook(context.device)
    const invitation = invitations.get(key)
    // Matched by the invitation object itself, so one user has at most one acceptance for each
    // key.
    let own = accepted.find((each) => each.invitation === invitation && each.grantee.id === grantee.id)
    if (!invitation || invitation.ends <= now() || own?.withdrawn) throw new Refusal('授权不存在或已失效')
    // Without join this is a mere preview that stores nothing and returns no path. Ids rely on the
    // array never shrinking: with 3 entries, the new one gets 4.
    if (join && !own) accepted.unshift((own = { id: accepted.length + 1, invitation, grantee, last: 0 }))
    if (own) own.last = now()
    const { title, icon } = TARGETS[invitation.scope.target]
    return {
      title,
      icon: `${context.origin}/icons/${icon}.webp`,
      auth_text: invitation.granter.user.name ?? '',
      expire: timeValue(invitation.ends).timestamp,
      qrcode: qrcodeOf(context, joinPath(key)),
      path: own && pathOf(invitation.scope),
    }
  },
  'user/getTAuthList': (request, context) =>
    paged(
      given(context).map(({ id, grantee, last, invitation: { scope, subtitle, ends } }) => ({
        id,
        subtitle,
        user: { icon: avatarOf(context.origin, grantee.id), showname: grantee.user.name },
        target_text: TARGETS[scope.target].title,
        ...(ends > now() ? { status: GRANT_VALID, status_text: '生效中' } : { status: -1, status_text: '已过期' }),
        expire: timeValue(ends).timestamp,
        last: timeValue(last).timestamp,
      })),
      request,
    ),
  'user/delTAuth': ({ taid }, context) => {
    const grant = given(context).find(({ id }) => id === Number(taid))
    if (!grant) throw new Refusal('授权不存在')
    grant.withdrawn = true
    return { id: grant.id }
  },
})
