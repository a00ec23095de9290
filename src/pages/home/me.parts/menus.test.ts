/*
 * Checks which titles the menu functions return for users with differing rights, so that a row
 * shown by mistake, lost or moved fails a test. A case lays its own fields over the store's
 * default user, passes the result to a menu function and compares titles in order. The table of
 * offices expects whole lists, while the table for the common menu expects only what is added to a
 * plain user's. No item's action is run.
 */
import { expect, test } from 'vitest'
import { appActions } from '@/services/actions/page-actions'
import { defaultUser } from '@/store/user'
import type { UserOtherInfo } from '@/types/account/me.api'
import type { User } from '@/types/account/user'
import { commonList, orderList, shopBackstageList } from './menus'

/**
 * The id makes this a known user. `more` comes last, so a case can overwrite any default, even
 * with undefined.
 */
const userWith = (more: Partial<User>): User => ({ ...defaultUser(), id: 5, ...more })
const titles = (items: { title: string }[]) => items.map(({ title }) => title)
const everybody = ['我要供货', '我要开旗舰店']

test('a visitor sees what concerns everybody', () => {
  // Rights without an id must open nothing: the flags are set, but the id stays the default one.
  const visitor = { ...defaultUser(), istest: true, flag: '[zone][live][jicaituangou][intsup]', reccolumnuser: true, ishuhua: true }
  expect(titles(commonList(appActions, visitor))).toEqual(['等级标准', '交易规则', '帮助中心', '反馈建议'])
  expect([orderList(visitor), shopBackstageList(appActions, visitor, { pickagent: true })]).toEqual([[], []])
})

test.each<[what: string, user: Partial<User>, info: UserOtherInfo, seen: string[]]>([
  ['a buyer', {}, {}, everybody],
  ['a record without markers', { flag: undefined, supplier: undefined, lockwhid: undefined }, {}, everybody],
  ['a supplier', { supplier: { id: 3 } }, {}, ['卖家后台', '我要开旗舰店', '优惠券', '旧版卖家后台']],
  ['a supplier without an id', { supplier: { id: 0 } }, {}, everybody],
  ['a flagship seller', { shopseller: { id: 3 } }, {}, ['我要供货', '旗舰店后台']],
  ['the keeper of a site', { pickupsite: { id: 2 } }, { pickagent: true }, [...everybody, '拼单订单', '订单配送', '我的网格代理']],
  ['an agent', { flag: '[zone]' }, { allpickagent: true }, [...everybody, '代理后台', '订单配送', '网格代理商']],
  ['an agent who tests', { flag: '[zone]', istest: true }, {}, [...everybody, '代理后台', '订单配送', '报价单']],
  ['the cashier desk needs both rights', { cashregister: true }, {}, everybody],
  ['staff', { makeorder: true, cashregister: true, flag: '[dkxd]' }, {}, [...everybody, '收银台', '报价单']],
  ['markers', { flag: '[canshowsupstatis],[live]' }, {}, [...everybody, '卖家销量', '直播间']],
])('offices of %s', (_what, user, info, seen) => {
  expect(titles(shopBackstageList(appActions, userWith(user), info))).toEqual(seen)
})

test.each<[user: Partial<User>, more: string[]]>([
  [{ supplier: { id: 0 }, makeorder: true }, ['调货需求']],
  [{ supplier: { id: 4 } }, []],
  [{ flag: '[intsup],[jicaituangou]' }, ['调货需求', '集采团购']],
  [{ ishuhua: true, reccolumnuser: { id: 1 } }, ['VIP申请', '专区商品']],
  [{ istest: true }, ['花艺资材', '临时授权', '网商银行', '信用买花', '预存预售', '转单大厅']],
])('%o adds to the common menu', (user, more) => {
  // Taking out a plain user's titles lets a case name only its own rows.
  const usual = titles(commonList(appActions, userWith({})))
  expect(titles(commonList(appActions, userWith(user))).filter((title) => !usual.includes(title))).toEqual(more)
})

test('the quotation is that of the agent whom the server names', () => {
  // `at(-1)` finds the quotation because '[dkxd]' adds it behind the two application rows and
  // nothing follows it.
  const path = (info: UserOtherInfo) => shopBackstageList(appActions, userWith({ flag: '[dkxd]' }), info).at(-1)!.path
  expect([path({}), path({ aid: 7 })]).toEqual([
    '/pages/mall/reccolumndetails?recid=16&aid=0',
    '/pages/mall/reccolumndetails?recid=16&aid=7',
  ])
})
