import { addMoney, multiplyMoney, subtractMoney } from '../../src/services/format/money'
import { FREE_SHIPPING, type LogisticsRule } from '../../src/types/confirm/delivery'
import type { ReceivingAddress } from '../../src/types/places/address'
import type { Account } from '../core/accounts'
import { userSlice, type Device } from '../core/devices'

/** The rule that a user takes for an address unless another is chosen. */
export const usualRules = userSlice(() => new Map<number, string>())

const KG_PER_BOX = 15
/** Near the market an order is brought to the shop for nothing from this weight on (kg); a lighter one pays this much (yuan). */
export const SHORT_FREIGHT = { minweight: 15, shortfee: 15 }

interface Seed extends Partial<LogisticsRule> {
  id: number
  /** yuan: for each order, for each kg, and for each box that is packed or kept warm */
  base?: number
  perKg?: number
  pack?: number
  warm?: number
  onDelivery?: boolean
}

const seeds: Seed[] = [
  {
    id: 101,
    typeid: 1,
    typekey: 'coldchain',
    typename: '冷链专车',
    logisticsname: '冷链专车次日达',
    logisticsbrands: '云花冷运',
    icon: 'truck',
    frequency_text: '每天发车',
    base: 12,
    perKg: 1.35,
    pack: 6,
    warm: 3.5,
    info: '全程 2 至 8 度<br/>次日 10 点前送到店',
    remark: '首重 12 元，续重 1.35 元/kg\n打包费按箱计算',
  },
  {
    id: 102,
    typeid: 2,
    typekey: 'air',
    typename: '航空',
    logisticsbrands: '东航物流',
    icon: 'airplane',
    frequency_text: '每天两班',
    transferfrom: '长水机场',
    base: 25,
    perKg: 3.8,
    pack: 8,
    info: '当日起飞，到港后自提或转送',
    remark: '25 元/票，3.8 元/kg',
  },
  {
    id: 103,
    typeid: 3,
    typekey: 'express',
    typename: '快递',
    logisticsname: '顺丰冷运',
    logisticsbrands: '顺丰',
    icon: 'package',
    subname: '适合 10 扎以内的小单',
    base: 18,
    perKg: 2.6,
    pack: 5,
    remark: '首重 18 元，续重 2.6 元/kg',
  },
  {
    id: 104,
    typeid: 4,
    typekey: 'bus',
    typename: '大巴',
    logisticsname: '客运大巴到付',
    icon: 'bus',
    transferfrom: '南部客运站',
    base: 20,
    perKg: 0.8,
    pack: 5,
    onDelivery: true,
    info: '运费由收货人付给司机',
    remark: '约 20 元起，以司机报价为准',
  },
  {
    id: 105,
    typeid: 5,
    typekey: 'sendthird',
    typename: '代发',
    logisticsname: '交给代发人',
    icon: 'handshake',
    base: 5,
    pack: 5,
    info: '花材交给您指定的代发人，由代发人安排后续运输',
  },
]

function priced(seed: Seed, kg: number): LogisticsRule {
  const { base = 0, perKg = 0, pack = 0, warm = 0, onDelivery, ...rule } = seed
  const boxes = Math.max(1, Math.ceil(kg / KG_PER_BOX))
  const [freight, packfee, warmfee] = [addMoney(base, multiplyMoney(kg, perKg)), multiplyMoney(pack, boxes), multiplyMoney(warm, boxes)]
  return {
    ...rule,
    packfee,
    warmfee,
    rawtransfee: onDelivery ? freight : 0,
    transfee: addMoney(onDelivery ? 0 : freight, packfee, warmfee),
    packinfo: [{ size: '60cm', count: boxes }],
  }
}

export const isNearMarket = (address?: ReceivingAddress): boolean => !!address?.areanames?.includes('昆明市')

/** The free tour to shops near the market. */
const tour = (kg: number): LogisticsRule => {
  const shortfee = kg < SHORT_FREIGHT.minweight ? SHORT_FREIGHT.shortfee : 0
  return {
    id: FREE_SHIPPING,
    typeid: 6,
    typekey: 'free',
    typename: '配送到店',
    icon: 'storefront',
    frequency_text: '每天 2 趟',
    transfee: shortfee,
    shortfee,
    info: `满 ${SHORT_FREIGHT.minweight}kg 免费送到店门口`,
  }
}

/** The ways to send goods of that weight to an address; `share` of it is paid where buyers collect together. */
export function rulesFor(device: Device, account: Account, address: ReceivingAddress | undefined, kg: number, share = 1): LogisticsRule[] {
  if (!address) return []
  const usual = usualRules(device, account).get(address.id)
  const rules = [...(isNearMarket(address) ? [tour(kg)] : []), ...seeds.map((seed) => priced(seed, multiplyMoney(kg, share)))]
  return rules.map((rule) => ({ ...rule, default: String(rule.id) === usual }))
}

/** The collective-purchase station has no tour of its own, but its goods can be collected at the warehouse. */
export const stationRules = (carried: LogisticsRule[], kg: number): LogisticsRule[] => [
  {
    id: 106,
    typeid: 7,
    typekey: 'self',
    typename: '仓库自提',
    icon: 'storefront',
    transfee: multiplyMoney(kg, 0.5),
    packfee: multiplyMoney(kg, 0.5),
  },
  ...carried
    .filter(({ id }) => id !== FREE_SHIPPING)
    .map((rule) => ({ ...rule, rotetransfee: subtractMoney(rule.transfee, rule.packfee, rule.warmfee) })),
]

export const hourRules = (kg: number): LogisticsRule[] => [
  {
    id: 111,
    typeid: 8,
    typename: '骑手专送',
    transfee: addMoney(8, multiplyMoney(kg, 0.5)),
    remark: '商家接单后 1 至 2 小时送达，起步价 8 元，每公斤加 0.5 元；雨雪天气和节日高峰可能延迟，请保持电话畅通，骑手到店前会与您联系。',
  },
  { id: 112, typeid: 9, typename: '到店自取', transfee: 0, remark: '下单 30 分钟后可取' },
]
