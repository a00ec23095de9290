/*
 * Holds the fixed terms of membership: the plans for sale, the spending thresholds, the rights of
 * each level and the articles that explain them. The list of seeds feeds both rightsAt and
 * vipArticles, which number by position, so the urlid of a right is the id of its article.
 */
import type { VipPlan, VipRelationship } from '../../src/types/membership/vip.api'
import { text } from '../news/articles/markup'
import type { Text } from '../news/articles/text'

/**
 * A payment is matched to its plan by price alone, so no two plans may cost the same.
 */
export const plans: VipPlan[] = [
  { title: '年卡', subtitle: '最多人选', price: 365, days: 365 },
  { title: '季卡', subtitle: '旺季尝鲜', price: 108, days: 92, huhua: true },
  { title: '两年卡', subtitle: '立省72元', price: 658, days: 730 },
  { title: '三年卡', subtitle: '立省197元', price: 898, days: 1095 },
]

/** the monthly spend that gives a level next month, yuan */
export const thresholds = { VIP1: 3000, VIP2: 8000, VIP3: 20_000, VIP4: 50_000, VIP5: 100_000 }

/**
 * A flag of 20 gives VIP2. A flag of 1 rounds down to 0, which is dropped, and gives plain VIP.
 */
export const levelName = (vipflag = 0): string => (vipflag ? `VIP${Math.floor(vipflag / 10) || ''}` : '普通会员')

type Seed = [level: string, title: string, icon: string, explanation: string, only?: boolean]

const FIRST_ARTICLE = 705
/**
 * A new right belongs at the end: inserted earlier, it would shift the article ids and tags of all
 * that follow.
 */
const seeds: Seed[] = [
  ['v0', '会员专享价', 'tag', '全场鲜花按会员价结算，不再收取交易服务费。'],
  ['vn', '签到积分', 'calendar-check', '每天签到领取积分，可在积分商城兑换好礼。'],
  ['vn', '售后保障', 'shield-check', '收货后 24 小时内可申请售后，核实后先行赔付。'],
  ['vn', '新人礼券', 'gift', '注册即送首单立减券。', true],
  ['v0', '邀请奖励', 'users', '好友通过您的邀请开通 VIP，您得 100 元返利金。'],
  ['v0', '每月运费券', 'truck', '每月 1 日发放运费券，当月有效。'],
  ['v1', '采购返利', 'coins', '订单完成后按实付花款返还，可抵扣下次采购。'],
  ['v1', '新品优先', 'flower-tulip', '新品种上市前三天优先采购。'],
  ['v2', '专属客服', 'headset', '一对一客服，9:00 至 22:00 在线。'],
  ['v3', '优先质检', 'seal-check', '订单优先质检、优先装车。'],
  ['v4', '节日锁价', 'lock-key', '节日前 15 天可按约定价格锁定货源。'],
  ['v5', '基地直采', 'plant', '由交易员陪同到基地选品，整棚直采。'],
]

export const rightsAt = (origin: string) =>
  seeds.map(([level, title, icon, , only], at) => ({
    level,
    title,
    only,
    icon: `${origin}/icons/${icon}.webp?colour=c8923a&v=1`,
    urlid: FIRST_ARTICLE + at,
  }))

/**
 * The first number after the rights, 717 with twelve of them; it moves when a right is added.
 */
const EXTRA_ARTICLE = FIRST_ARTICLE + seeds.length
export const extras: VipRelationship[] = [
  { key: 'care', subtitle: '免费加入', title: '护花计划', sendmessage: '加入护花计划', newsid: EXTRA_ARTICLE },
]

/** The articles that explain the rights and the extra, by tag. */
export const vipArticles: Record<string, Text> = {
  ...Object.fromEntries(seeds.map(([, title, , words], at) => [`vipright${at}`, { id: FIRST_ARTICLE + at, title, detail: text(words) }])),
  vipcare: { id: EXTRA_ARTICLE, title: '护花计划', detail: text('运输途中的花材损耗由平台先行赔付，每月不超过三次。') },
}
