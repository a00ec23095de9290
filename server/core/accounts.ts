import type { User } from '../../src/types/account/user'

/** Somebody who can sign in. `password` is for the stand-in server only. */
export interface Account {
  id: number
  phone: string
  password: string
  /** who runs the shop: signs for it, and takes in what is sent */
  person: string
  /** none until the user sets one */
  payPassword?: string
  /** closed by its owner */
  closed?: boolean
  /** what the README says of the account */
  role: string
  user: Partial<User>
  /** has bought here before the market begins: has addresses, orders, coupons */
  hasPast?: boolean
  /** has never signed in */
  isNew?: boolean
  /** may not sign in */
  locked?: boolean
}

/** The member's number, as others read it. */
export const codeOf = (id: number): string => String(880000 + id)

const account = (id: number, phone: string, person: string, role: string, user: Partial<User>): Account => ({
  id,
  phone,
  person,
  password: 'flower123',
  role,
  user: { id, phone, code: codeOf(id), is_signed: false, realname: { status: 10 }, area: { id: 530100, name: '昆明市' }, ...user },
})

/** One account for each role of the marketplace. */
export const accounts: Record<string, Account> = {
  buyer: account(1, '13800000001', '林春天', '花店买家', { name: '春天里花艺', money: 2680.5, score: 1260, whids: [1, 2, 3] }),
  vip: account(2, '13800000002', '郑锦绣', 'VIP 批发商', {
    name: '锦绣鲜花批发',
    money: 58200,
    score: 9800,
    vipflag: 20,
    vipflag_text: 'VIP2',
  }),
  supplier: account(3, '13800000003', '杨建国', '供货商', {
    name: '斗南阳光玫瑰园',
    flag: '[canshowsupstatis]',
    supplier: { id: 11, name: '阳光玫瑰园', flag: '[bigsup][dmsup]', bindsrcs: [] },
    shopseller: { id: 1 },
  }),
  keeper: account(4, '13800000004', '罗江平', '自提点站长', {
    name: '盘龙江自提点',
    merchant: { id: 4, name: '盘龙江自提点' },
    pickupsite: { id: 4 },
  }),
  zone: account(5, '13800000005', '唐蓉', '区域代理', { name: '成都区域代理', flag: '[zone]' }),
  staff: account(6, '13800000006', '蔡雨晴', '代客下单员工', {
    name: '平台小蔡',
    flag: '[dkxd][cjgd][kfp]',
    istest: true,
    makeorder: true,
    editshopcarprice: true,
    cashregister: true,
    editcashregisterprice: true,
  }),
  host: account(7, '13800000007', '和阿朵', '直播主播', { name: '花田主播阿朵', flag: '[live]' }),
  newcomer: account(8, '13800000008', '陈新', '新用户（无地址、未认证）', { name: '新用户', realname: {}, area: null }),
  florist: account(10, '13800000010', '夏半', '另一家花店', { name: '半夏花坊', money: 5200, score: 480, whids: [1, 2, 3] }),
  grower: account(55, '13800000055', '杨发祥', '供货商（调货、推广位）', {
    name: '斗南老杨花卉',
    money: 8000,
    makeorder: true,
    supplier: { id: 12, name: '斗南老杨花卉', flag: '', bindsrcs: [] },
  }),
  exporter: account(56, '13800000056', '马文斌', '国际版供货商', {
    name: '滇池花田国际',
    flag: '[intsup]',
    supplier: { id: 13, name: '滇池花田合作社' },
  }),
  assistant: account(63, '13800000063', '李小满', '直播助理', { name: '助理小满', flag: '[live]' }),
  vlogger: account(64, '13800000064', '张杰', '发短视频的花农', { name: '晋宁花农阿杰', flag: '[live]' }),
  designer: account(65, '13800000065', '林夏', '发短视频的花艺师', { name: '花艺师林夏', flag: '[live]' }),
  trader: account(33, '13800000033', '段岚', '交易员（有自己的专区）', { name: '交易员阿岚', money: 1200, reccolumnuser: { id: 33 } }),
  hourshop: account(25, '13800000025', '施小石', '小时达花店（进货入库）', {
    name: '小时花坊',
    money: 6000,
    supplier: { id: 15, name: '小时花坊', flag: '[hours]' },
  }),
  locked: { ...account(9, '13800000009', '何冬', '被冻结的账号', { name: '冻结账号' }), locked: true },
}

export const accountByPhone = (phone: string): Account | undefined => Object.values(accounts).find((each) => each.phone === phone)
