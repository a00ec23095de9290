/*
 * Builds the menus of the user's own page from the user record and, for the offices, from what the
 * server adds in `info`. Each list is written as a table whose first cell is a condition;
 * `shownOf` drops the rows where it fails and turns the rest into items, in the order written.
 * Nothing is stored or watched here, so a changed user calls for a new list. Rows that need more
 * than a link carry a closure over `actions`, which building the list does not run.
 */
import type { PageActions } from '@/services/actions/page-actions'
import { COLUMN_IDS, NEWS_IDS } from '@/services/config/records'
import { hasMarker } from '@/store/markers'
import type { UserOtherInfo } from '@/types/account/me.api'
import type { User } from '@/types/account/user'
import { openBankAccount, openCredit, openLiveRoom } from './entries'

/**
 * An entry without the condition that let it in. The path may be empty where an action does the
 * work.
 */
export interface MenuItem {
  title: string
  icon: string
  /** any link that `$goto` opens */
  path: string
  /** runs in place of opening the path */
  action?: () => unknown
}

/**
 * The first cell is judged by its truth alone, so an id, a record or a marker test can stand there
 * as it is: 0, undefined and '' hide the row.
 */
type Row = [shown: unknown, title: string, icon: string, path: string, action?: () => unknown]

/**
 * Each item has an `action` key, undefined for a plain link: test its value, not whether the key
 * is there.
 */
const shownOf = (rows: Row[]): MenuItem[] =>
  rows.filter(([shown]) => shown).map(([, title, icon, path, action]) => ({ title, icon, path, action }))

/**
 * Every row hangs on the id, so an id of 0 gives an empty list.
 */
export const orderList = ({ id }: User): MenuItem[] =>
  shownOf([
    [id, '订单/售后', 'i-ph-receipt', '/pages/me/order/biglist'],
    [id, '集采订单', 'i-ph-stack', '/pages/me/order/biglist?bigtype=collects'],
    [id, '资材订单', 'i-ph-package', '/pages/shop/order/orderlist'],
    [id, '预存订单', 'i-ph-piggy-bank', '/pages/premall/storeorder'],
    [id, '预售订单', 'i-ph-calendar-check', '/pages/premall/sellorder'],
  ])

/**
 * Rows for everybody stand among those that need an id, so that a visitor is left with four of
 * them in the same order.
 */
export function commonList(actions: PageActions, user: User): MenuItem[] {
  const { id, flag } = user
  // A falsy id wins over `istest`, so a visitor is no tester whatever his record says.
  const tester = id && user.istest
  // The row '调货需求' accepts a supplier record whatever its id: `{ supplier: { id: 0 }, makeorder:
  // true }` shows it, though `shopBackstageList` takes the same user for no supplier.
  return shownOf([
    [id, '我的订单', 'i-ph-clipboard-text', '/pages/me/order/aggregation'],
    [id, '地址管理', 'i-ph-map-pin', '/pages/me/address/list'],
    [id, '专属客服', 'i-ph-headset', 'tel:', () => actions.$startOnlineService()],
    [id, '屏蔽商品', 'i-ph-eye-slash', '/pages/me/hidepproduct'],
    [id, '同城拼单', 'i-ph-users-three', '/pages/me/pickupsite/list'],
    [id, '银行卡管理', 'i-ph-credit-card', '/pages/me/bankcard'],
    [id, '达人供应链', 'i-ph-megaphone', '/pages/collectpick/spoke/me'],
    [tester, '花艺资材', 'i-ph-scissors', '/pages/shop/list'],
    [id && ((user.supplier && user.makeorder) || hasMarker(flag, '[intsup]')), '调货需求', 'i-ph-swap', '/pages/transfer/list'],
    [id && user.ishuhua, 'VIP申请', 'i-ph-crown', '/me/apply-openvip.html'],
    [tester, '临时授权', 'i-ph-key', '/pages/tauth/index'],
    [tester, '网商银行', 'i-ph-bank', '', () => openBankAccount(actions)],
    [tester, '信用买花', 'i-ph-hand-coins', '', () => openCredit(actions)],
    [tester, '预存预售', 'i-ph-calendar-plus', '/pages/premall/index'],
    [id && user.reccolumnuser, '专区商品', 'i-ph-flower-tulip', '/pages/me/reccolumn'],
    [true, '等级标准', 'i-ph-ranking', '/pages/news/detail?tag=levelexplain'],
    [true, '交易规则', 'i-ph-scales', '/pages/news/detail?tag=traderule'],
    [true, '帮助中心', 'i-ph-question', '/pages/other/help'],
    [id, '工单管理', 'i-ph-ticket', '/pages/me/workorder/list'],
    [true, '反馈建议', 'i-ph-chat-text', '/pages/other/feedback'],
    [id, '发票夹', 'i-ph-invoice', '/pages/me/order/invoice/list'],
    [id, '打印机管理', 'i-ph-printer', '/pages/tools/printerlist'],
    [tester, '转单大厅', 'i-ph-arrows-left-right', '/pages/transferorder/index'],
    [id, '售后规则', 'i-ph-shield-check', `/pages/news/detail?id=${NEWS_IDS.afterSalesRules}`],
    [id && hasMarker(flag, '[jicaituangou]'), '集采团购', 'i-ph-shopping-bag', '/pages/home/collectpicklist'],
  ])
}

/** What the user's roles open. */
export function shopBackstageList(actions: PageActions, user: User, info: UserOtherInfo): MenuItem[] {
  // Needed because some rows below are negated: a visitor is no supplier and has no store, so he
  // would be offered both applications.
  if (!user.id) return []
  const { flag } = user
  // An id of 0 counts as no supplier. This flag and the next pick one row of each pair, the office
  // or the application for it, so one of the two is always shown.
  const isSupplier = !!user.supplier?.id
  const hasStore = !!user.shopseller?.id
  const keepsSite = !!user.pickupsite?.id
  const isZone = hasMarker(flag, '[zone]')
  // Rights combine differently by row: the cash desk needs `makeorder` and `cashregister`
  // together, while deliveries open to an agent or to the keeper of a site. The quotation's link
  // gets `aid=0` as long as `info` names no agent.
  return shownOf([
    [isSupplier, '卖家后台', 'i-ph-storefront', 'uni://zerva/'],
    [!isSupplier, '我要供货', 'i-ph-storefront', '/me/apply-supplier.html'],
    [hasStore, '旗舰店后台', 'i-ph-flag-banner', '/shop/me/'],
    [!hasStore, '我要开旗舰店', 'i-ph-flag-banner', '/shop/apply-shopseller.html'],
    [keepsSite, '拼单订单', 'i-ph-list-checks', '/pages/me/pickupsite/orderlist'],
    [user.makeorder && user.cashregister, '收银台', 'i-ph-cash-register', '/pages/mall/scanPurchase'],
    [isSupplier, '优惠券', 'i-ph-seal-percent', '/pages/supplier/coupon'],
    [isSupplier, '旧版卖家后台', 'i-ph-clock-counter-clockwise', '/sup/'],
    [isZone, '代理后台', 'i-ph-briefcase', '/pages/zone/index'],
    [isZone || keepsSite, '订单配送', 'i-ph-truck', '/pages/me/order/delivery'],
    [
      (isZone && user.istest) || hasMarker(flag, '[dkxd]'),
      '报价单',
      'i-ph-file-text',
      `/pages/mall/reccolumndetails?recid=${COLUMN_IDS.regional}&aid=${info.aid || 0}`,
    ],
    [info.allpickagent, '网格代理商', 'i-ph-tree-structure', '/pages/me/pickupsite/agent'],
    [info.pickagent, '我的网格代理', 'i-ph-graph', '/pages/me/pickupsite/agentboard'],
    [hasMarker(flag, '[canshowsupstatis]'), '卖家销量', 'i-ph-chart-line-up', '/pages/supplier/sales'],
    [hasMarker(flag, '[live]'), '直播间', 'i-ph-broadcast', '', () => openLiveRoom(actions)],
  ])
}
