/*
 * Holds the zone's starting rules and the helpers to name their type and match their areas. Small
 * builders supply the price and freight parts, so that a rule spells out only what sets it apart.
 * Areas match at three levels by cutting digits off the code: district 510104 is covered by
 * 510104, 510100 or 510000.
 */
import { FREE_SHIPPING } from '../../src/types/zone/office.api'
import { RULE_STATUS, type ZoneRule } from '../../src/types/zone/rule.api'
import { SHORT_FREIGHT } from '../confirm/logistics'
import { marketSlice } from '../core/devices'

/**
 * The fields that are stored; the texts for display are worked out when a rule is sent.
 */
export type StoredRule = Pick<
  ZoneRule,
  'id' | 'name' | 'status' | 'uphone' | 'crate' | 'bigtype' | 'areas' | 'minweight' | 'shortfee' | 'data'
>

export const typeText = (bigtype: number): string => (bigtype === FREE_SHIPPING ? '包邮订单' : '普通订单')

const DEFAULT = { model: 'None' as const, id: 0, key: 'None:0', text: '默认规则' }
/**
 * A function rather than a constant, so that each rule gets its own nested objects and changing
 * one leaves the others alone. An empty `max` leaves the last step open upwards.
 */
const markup = () => ({
  items: [
    { model: 'Classify' as const, id: 1, key: 'Classify:1', text: '分类:玫瑰', aprice: [{ min: 0, max: '', exp: '+1.5', key: 1 }] },
    {
      ...DEFAULT,
      aprice: [
        { min: 0, max: 20, exp: '+1', key: 2 },
        { min: 20, max: '', exp: '*1.05', key: 3 },
      ],
    },
  ],
})
/**
 * The minimum weight and short fee come from SHORT_FREIGHT, and the caller gives the fee as text.
 */
const free = (fee: string) => ({
  bigtype: FREE_SHIPPING,
  ...SHORT_FREIGHT,
  data: {
    arearule: markup(),
    transrule: { items: [{ ...DEFAULT, trsfee: [{ id: 0, name: '默认', fee }] }] },
    exclude: { items: [{ id: 7 }, { id: 19 }] },
  },
})
/**
 * Has neither freight rules nor exclusions in its data, and zero for both weight and fee.
 */
const plain = () => ({ bigtype: 0, minweight: 0, shortfee: 0, data: { arearule: markup() } })

/** The zone reaches as far as its enabled rules do. */
export const zoneRules = marketSlice((): StoredRule[] => [
  {
    id: 1,
    name: '成都主城包邮',
    status: RULE_STATUS.on,
    uphone: '13800000005',
    crate: 3,
    areas: [510104, 510105, 510106, 510107, 510108],
    ...free('2.4'),
  },
  { id: 2, name: '昆明同城', status: RULE_STATUS.on, uphone: '13800000004', crate: 2.5, areas: [530100], ...free('1.2') },
  { id: 3, name: '绵阳专线', status: RULE_STATUS.inReview, uphone: '13800000005', crate: 4, areas: [510703, 510704], ...plain() },
  { id: 4, name: '德阳试运营', status: RULE_STATUS.off, uphone: '', crate: 2, areas: [510600], ...plain() },
])

/** Whether one of the areas is that district, its city or its province. */
export const covers = (areas: number[], area: number): boolean => [1, 100, 10_000].some((unit) => areas.includes(area - (area % unit)))
