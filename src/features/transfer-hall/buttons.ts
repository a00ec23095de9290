/*
 * Decides from one table which buttons an order has, given its status, the side that looks at it
 * and the place where it is shown. `buttonsOf` keeps the rows whose side, status and condition
 * fit, takes the word for the place and drops rows without one. The buttons come out in the order
 * of the table, so moving a row moves its button.
 */
import type { Side, TransOrder } from '@/types/transfer-hall/order'
import { CANCELLED, DELIVERED, FIXED_PRICE, GRABBED, OFFER_OPEN, OFFER_VOID, WAITING } from '@/types/transfer-hall/states'
import { asksToCancel, GRAB, ownOfferStatus, PUBLISH, statusOf, takesOffers } from './order'

export type Place = 'hall' | 'detail'
export type Action =
  | 'bargain'
  | 'deleteOffer'
  | 'grab'
  | 'call'
  | 'refuseCancel'
  | 'agreeCancel'
  | 'revokeCancel'
  | 'askCancel'
  | 'deliver'
  | 'receive'
  | 'withdraw'
  | 'showOffers'
  | 'edit'
  | 'republish'

type Condition = (order: TransOrder, place: Place) => unknown
/** A button that one of the two places lacks has no word there. */
type Row = [side: Side, status: number, action: Action, inHall: string, inDetail: string, when?: Condition]

/**
 * The comparison is strict, so the 0 of an open offer is not taken for the "" of none. A void
 * offer leaves room for a new one.
 */
const mayOffer: Condition = (order) => takesOffers(order) && ['', OFFER_VOID].includes(ownOfferStatus(order))
const hasOffered: Condition = (order) => takesOffers(order) && ownOfferStatus(order) === OFFER_OPEN
/**
 * The hall hides the grab while the user's own offer is neither open, void nor absent; the detail
 * page shows it for every order that takes offers.
 */
const mayGrab: Condition = (order, place) =>
  Number(order.quoteway) === FIXED_PRICE || (place === 'detail' ? takesOffers(order) : mayOffer(order, place) || hasOffered(order, place))
/**
 * Exactly one of these three conditions holds for an order. With both flags set the request to be
 * answered wins, and the user's own cannot be revoked.
 */
const isAsked: Condition = (order) => order.applycancel
const isAsking: Condition = (order) => !order.applycancel && asksToCancel(order)
const isCalm: Condition = (order) => !order.applycancel && !asksToCancel(order)

const cancelling = (side: Side): Row[] => [
  [side, GRABBED, 'refuseCancel', '拒绝取消', '拒绝取消', isAsked],
  [side, GRABBED, 'agreeCancel', '同意取消', '同意取消', isAsked],
  [side, GRABBED, 'revokeCancel', '撤回取消', '撤回取消', isAsking],
]

/**
 * An empty word hides a row in one place: while the grabbing side asks to cancel, the hall shows
 * the delivery and the detail page a second `call` instead. An action can thus occur twice in one
 * result and does not identify a button.
 */
const BUTTONS: Row[] = [
  [GRAB, WAITING, 'bargain', '还价', '还价', mayOffer],
  [GRAB, WAITING, 'deleteOffer', '删除还价', '删除还价', hasOffered],
  [GRAB, WAITING, 'grab', '抢单', '接单', mayGrab],
  [GRAB, GRABBED, 'call', '联系发单方', '联系发单方'],
  ...cancelling(GRAB),
  [GRAB, GRABBED, 'call', '', '联系卖家', isAsking],
  [GRAB, GRABBED, 'askCancel', '取消', '取消', isCalm],
  [GRAB, GRABBED, 'deliver', '发货', '发货', isCalm],
  [GRAB, GRABBED, 'deliver', '发货', '', isAsking],
  [GRAB, DELIVERED, 'call', '联系卖家', '联系卖家'],
  [GRAB, DELIVERED, 'receive', '提醒收货', '提醒收货'],
  [PUBLISH, WAITING, 'withdraw', '取消', '撤销'],
  [PUBLISH, WAITING, 'showOffers', '还价信息', '', takesOffers],
  [PUBLISH, WAITING, 'edit', '编辑', '编辑'],
  [PUBLISH, GRABBED, 'call', '联系抢单方', '联系抢单方'],
  ...cancelling(PUBLISH),
  [PUBLISH, GRABBED, 'call', '', '联系买家', isAsking],
  [PUBLISH, GRABBED, 'askCancel', '取消', '撤销', isCalm],
  [PUBLISH, DELIVERED, 'receive', '确认收货', '确认收货'],
  [PUBLISH, CANCELLED, 'republish', '', '重新发布'],
]

/**
 * As the table stands, at most one button of a result is a main one.
 */
const MAIN: Action[] = ['grab', 'deliver', 'receive', 'agreeCancel', 'edit', 'republish']

/** What one side can do with an order now, in the words of the place where it is shown. */
export const buttonsOf = (order: TransOrder, side: Side, place: Place): { action: Action; text: string; isMain: boolean }[] =>
  BUTTONS.filter(([whose, status, , , , when]) => whose === side && status === statusOf(order) && (!when || when(order, place)))
    .map(([, , action, inHall, inDetail]) => ({ action, text: place === 'hall' ? inHall : inDetail, isMain: MAIN.includes(action) }))
    .filter(({ text }) => text)
