/*
 * Builds the nine sample orders of a new market from a compact table, covering waiting, grabbed,
 * delivered, finished and cancelled ones. Dates are reckoned from the clock at the time of the
 * call, so waiting orders start with a deadline still ahead. Sample viewers get ids from 0
 * downwards, apart from the positive ids of the florists here.
 */
import {
  OFFER_ACCEPTED,
  CANCELLED,
  DELIVERED,
  FINISHED,
  FIXED_PRICE,
  GRABBED,
  OFFERS_ALLOWED,
  OFFER_OPEN,
  WAITING,
} from '../../src/types/transfer-hall/states'
import { now } from '../core/clock'
import { DAY, daysAgo } from '../core/handlers'
import type { Florist, Transfer } from './stored-transfer'

/**
 * Ownership goes by id alone: the account with id 1 publishes or holds the orders that name this
 * florist.
 */
const buyer: Florist = { id: 1, phone: '13800000001', name: '春天里花艺' }
const [near, far] = [
  { id: 901, phone: '13888010901', name: '拾光花房' },
  { id: 902, phone: '13888010902', name: '南屏花事' },
] as [Florist, Florist]

/**
 * Offers on an order that is not WAITING are stored as accepted, so such a row should have one
 * offer, at the order's own price, since that price is also the payment held.
 */
type Seed = [publisher: Florist, status: number, price: number, picture: string, intro: string, offers?: [by: Florist, price: number][]]

/**
 * The position matters: it gives the id, the views, the place and the arrival hour, and the second
 * row is the one with a fixed price. A row put in between shifts all of these for the rows below.
 */
const seeds: Seed[] = [
  [near, WAITING, 268, 'rose-red', '33 枝卡罗拉红玫瑰，A 级，黑色雾面纸包装，配尤加利叶'],
  [far, WAITING, 188, 'lily-white', '探望病人：6 枝多头白百合加粉色康乃馨，浅绿色包装'],
  [near, WAITING, 520, 'hydrangea-blue', '开业花篮一对，1.6 米，蓝绣球配向日葵，需带条幅'],
  [far, GRABBED, 158, 'carnation-pink', '母亲生日：19 枝粉色康乃馨，韩式包装', [[buyer, 158]]],
  [near, DELIVERED, 328, 'rose-pink', '52 枝粉玫瑰抱抱桶，带灯串', [[buyer, 328]]],
  [
    buyer,
    WAITING,
    200,
    'rose-white',
    '求婚花束：21 枝白玫瑰配满天星，下午三点前送到餐厅',
    [
      [near, 220],
      [far, 185],
    ],
  ],
  [buyer, GRABBED, 136, 'lily-pink', '乔迁：4 枝粉百合加洋桔梗，带花瓶', [[far, 136]]],
  [buyer, FINISHED, 299, 'rose-red', '纪念日：心形红玫瑰礼盒', [[near, 299]]],
  [buyer, CANCELLED, 99, 'carnation-red', '教师节小花束，红色康乃馨 9 枝'],
]

/**
 * Milliseconds at a full hour of the server's local time; negative days lie in the past. The
 * finished order ends two days ago at 18:00 and arrives a day later at 17:00.
 */
const onDay = (days: number, hour: number) => new Date(now() + days * DAY).setHours(hour, 0, 0, 0)

/** The hall as a market begins with it, newest first. */
export const seedTransfers = (origin: string): Transfer[] =>
  seeds.map(([publisher, status, price, picture, intro, offers = []], index) => ({
    id: index + 1,
    publisher,
    status,
    payment: price,
    viewers: new Set(Array.from({ length: 6 + index * 5 }, (_, n) => -n)),
    terms: {
      price,
      intro,
      images: `${origin}/pictures/${picture}.webp`,
      quoteway: index === 1 ? FIXED_PRICE : OFFERS_ALLOWED,

      receiver: '王女士',
      telphone: '13987651234',
      orderphone: publisher.phone,
      greeting: '愿你每天都有花相伴',
      special: '送达前请先电话联系',

      address: `云南省 昆明市 五华区:翠湖南路 ${12 + index * 7} 号`,
      area_id: 530102,
      longitude: 102.71 + index / 90,
      latitude: 25.04 - index / 70,
      arrives: onDay(status === FINISHED ? -1 : 2, 10 + index),
      ends: onDay(status === FINISHED ? -2 : 1, 18),
    },
    offers: offers.map(([by, offered], n) => ({
      id: (index + 1) * 10 + n,
      by,
      price: offered,
      status: status === WAITING ? OFFER_OPEN : OFFER_ACCEPTED,
      updated: daysAgo(0.02 + n / 30),
    })),
  }))
