import { asList } from '@/services/format/list'
import { subtractMoney } from '@/services/format/money'
import type { VipCentreInfo, VipInfo, VipRight } from '@/types/membership/vip.api'

export interface VipLevel {
  /** the code in a user's `vipflag` */
  key: number
  name: string
  /** by which the server names its threshold */
  subname: string
  /** by which rights name it */
  level: string
  /** of the card's text, and of the unfilled part of its line */
  color: string
  lineColor: string
  /** of what stands around the card */
  statisticsColor: string
  /** the light and the deep end of the card's and the badge's metal */
  metal: [string, string]
}

type Row = [number, string, string, string, string, string, string, string, string]

const rows: Row[] = [
  [0, '普通会员', '非VIP', 'vn', '#165268', 'transparent', '#E3F4FC', '#f1faff', '#b3d9ec'],
  [1, 'V0', 'VIP', 'v0', '#494D59', '#494d5933', '#DDDFEC', '#f4f5fb', '#c0c4d9'],
  [10, 'V1', 'VIP1', 'v1', '#6C5B4C', '#6C5B4C33', '#EEDFC6', '#fdf7ec', '#e6d2b2'],
  [20, 'V2', 'VIP2', 'v2', '#6e523e', '#cdc3b4', '#e4d5b4', '#fff4d9', '#ecca88'],
  [30, 'V3', 'VIP3', 'v3', '#712C14', '#712C1433', '#FDDCCD', '#ffeee4', '#f0ae8e'],
  [40, 'V4', 'VIP4', 'v4', '#164068', '#16406833', '#C9EEFF', '#e6f7ff', '#8ec3ee'],
  [50, 'V5', 'VIP5', 'v5', '#DCD4FF', '#DCD5FF33', '#DCD4FF', '#5a4aa8', '#241b52'],
]

export const VIP_LEVELS = rows.map(([key, name, subname, level, color, lineColor, statisticsColor, ...metal]): VipLevel => ({
  key,
  name,
  subname,
  level,
  color,
  lineColor,
  statisticsColor,
  metal,
}))

/** The row of a member's code; a code between two rows counts as the lower one. */
export const levelIndex = (vipflag: unknown): number => Math.max(0, VIP_LEVELS.filter(({ key }) => key <= Number(vipflag)).length - 1)

export const metalOf = ({ metal }: VipLevel): string => `linear-gradient(135deg, ${metal.join(', ')})`

export const expiryOf = ({ vipflag, vipend }: VipInfo, none = 'VIP会员暂未开通'): string =>
  Number(vipflag) > 0 ? `${vipend?.date ?? ''}到期` : none

/** A level has its own rights, and those of the levels below that are not for these alone. */
export function rightsOf(index: number, rights: VipRight[] | undefined): VipRight[] {
  const reached = VIP_LEVELS.slice(0, index + 1).map(({ level }) => level)
  return asList(rights).filter(({ level, only }) => (only ? level === reached.at(-1) : reached.includes(level)))
}

export interface Progress {
  text: string
  /** of the line, 0 to 100 */
  percent: number
}

function towards(name: string, spent: number, threshold: number): Progress {
  const missing = subtractMoney(threshold, spent)
  if (missing <= 0) return { text: `下月等级为${name}`, percent: 100 }
  return { text: `还需消费${Math.max(1, Math.round(missing))}元下月等级为${name}`, percent: Math.max(0, (100 * spent) / threshold) }
}

/** What the card of a level tells a member about the way to the level after it. */
export function progressOnCard(index: number, { vipflag = 0, consum, monthsumproductfee }: VipCentreInfo): Progress | undefined {
  const [card, next] = [VIP_LEVELS[index]!, VIP_LEVELS[index + 1]]
  if (!(vipflag > 0)) return undefined
  if (card.key < vipflag) return { text: `当前等级已高于${card.name}`, percent: 100 }
  if (!next) return card.key === Number(vipflag) ? { text: '已达到最高等级VIP5', percent: 100 } : undefined
  const threshold = Number(consum?.[next.subname])
  return threshold ? towards(next.name, Number(monthsumproductfee) || 0, threshold) : undefined
}

/** The first threshold that this month's spend has not reached, else the highest. */
export function nextLevel({
  viplevels,
  monthsumproductfee,
}: VipInfo): (Progress & { name: string; spent: number; threshold: number }) | undefined {
  const spent = Number(monthsumproductfee) || 0
  const levels = Object.entries(viplevels ?? {}).sort(([a], [b]) => Number(a) - Number(b))
  const [threshold, name] = levels.find(([each]) => Number(each) > spent) ?? levels.at(-1) ?? []
  return name ? { ...towards(name.toLowerCase(), spent, Number(threshold)), name, spent, threshold: Number(threshold) } : undefined
}
