import type { DicEntry } from '../../src/types/reference'
import type { Family } from '../family'
import { eventbusOf } from '../notices'
import { regions } from '../regions'

const dictionary: Record<string, string[]> = {
  color: ['红色', '粉色', '白色', '黄色', '紫色', '香槟色', '橙色', '蓝色', '绿色', '混色'],
  level: ['A级', 'B级', 'C级', 'D级', 'E级', '统货'],
  length: ['40cm', '50cm', '60cm', '70cm', '80cm'],
  maturity: ['1.5度', '2度', '2.5度', '3度'],
  norm: ['10枝/扎', '20枝/扎', '500g/扎', '1kg/扎'],
}

const entries = (values: string[]): DicEntry[] => values.map((value, index) => ({ id: index + 1, value }))

export const pre: Family = {
  'pre/getDataDicSet': ({ types }) => Object.fromEntries(types.split(',').map((type) => [type, entries(dictionary[type] ?? [])])),
  'pre/getSetting': (_request, { origin, world }) => ({
    qxtrack: { url: `${origin}/track`, appid: 'vandoro' },
    eventbus: eventbusOf(world, origin),
    arbitration_phones: { default: '4000000000' },
    video_enable: true,
    rebate: true,
  }),
  'pre/getAreasData': () => regions,
  'pre/getNfcVals': () => ({}),
}
