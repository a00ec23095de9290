/*
 * Holds the word lists of the trade and turns them into entries with id, value and sometimes a
 * key. An entry's id comes from its position in the list unless a fixed id is given. Pages ask for
 * whole lists by type, while records look up single words.
 */
import type { DicEntry } from '../../../src/types/app/reference'

/** The words of the trade. Records store the ids, which never change: new words go to the end. */
const words: Record<string, string[]> = {
  color: ['红色', '粉色', '白色', '黄色', '紫色', '香槟色', '橙色', '蓝色', '绿色', '混色'],
  level: ['A', 'B', 'C', 'D', 'E', 'O'],
  length: ['40cm', '50cm', '60cm', '70cm', '80cm'],
  maturity: ['2度', '2.5度', '3度', '3.5度'],
  norm: ['20枝', '10枝', '5枝', '1枝', '500g', '1kg'],
  flaw: ['无', '轻微机械伤', '弯头', '叶片黄斑'],
  feature: ['大花头', '多头', '芳香', '耐开'],
  unit: ['扎', '枝', '箱', '盆'],
  evaluation: ['花头饱满', '包装完好', '发货快', '新鲜耐开', '杆子直'],
  ceofeedback: ['价格', '质量', '服务', '配送'],
  deliverytype: ['自提', '配送', '物流'],
  logisticstype: ['冷链专车', '航空', '快递', '大巴', '落地配', '航空冷链', '高铁快运', '专线物流', '到站自提'],
  packagesize: ['小箱', '中箱', '大箱'],
  packagemeasure: ['加冰袋', '加保鲜液', '加固'],
  frequency: ['每天', '每周', '每月'],
  banktype: ['中国工商银行', '中国农业银行', '中国建设银行', '招商银行', '中国邮政储蓄银行'],
  shopattribute: ['材质', '尺寸', '颜色'],
  shoplogisticstype: ['快递', '物流', '自提'],
  aftersalereason: ['花头受损', '数量短少', '品种不符', '级别不符', '花材萎蔫'],
  regions: ['昆明', '玉溪', '曲靖', '红河'],
  workclassify: ['订单问题', '售后问题', '账户问题', '建议'],
  userwork: ['实体花店', '线上花店', '批发商', '婚庆公司', '花艺培训', '个人'],
  shopaftersalereason: ['商品破损', '数量短少', '规格不符', '色差严重'],
  shopevaluation: ['质量好', '包装好', '物流快'],
  specialneeds: [
    '花头要大',
    '不要打刺',
    '开放度小一些',
    '缺货可换同色',
    '加冰袋',
    '加固外箱',
    '红白分开装',
    '不合格降价处理',
    '不合格退货',
  ],
}

/**
 * Matched to the words by position, so both lists must grow together.
 */
const keys: Record<string, string[]> = {
  userwork: ['shop', 'online', 'wholesale', 'wedding', 'training', 'person'],
  specialneeds: ['hcmk', 'hcmk', 'hcmk', 'hcmk', 'wlmk', 'wlmk', 'wlmk', 'demotion', 'return'],
}

/** The client knows the ways by which sourced goods travel by their ids. */
const ids: Record<string, number[]> = { logisticstype: [1, 2, 3, 4, 1629, 1630, 1675, 1631, 466] }

/** Some pages ask for "userWork". */
function entriesOf(asked: string): DicEntry[] {
  // The lists must therefore have lower-case names.
  const type = asked.toLowerCase()
  // An unknown type gives an empty list. In level, "B" is second and gets id 2; in logisticstype
  // the fifth word gets 1629 instead of 5. Types without keys get no key property at all.
  return (words[type] ?? []).map((value, index) => ({
    id: ids[type]?.[index] ?? index + 1,
    value,
    ...(keys[type] && { key: keys[type][index] }),
  }))
}

/**
 * The answer is filed under the spelling that was asked for, so "userWork" finds its list under
 * "userWork".
 */
export const dictionary = (types: string[]): Record<string, DicEntry[]> => Object.fromEntries(types.map((type) => [type, entriesOf(type)]))

/** The entry of a word, as records carry it. */
export function word(type: string, value: string): DicEntry {
  // A misspelt word throws a plain Error and not a Refusal, so seed data with an unknown colour or
  // norm fails as soon as it is built.
  const entry = entriesOf(type).find((each) => each.value === value)
  if (!entry) throw new Error(`no ${type} "${value}"`)
  return entry
}
