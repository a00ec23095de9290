import type { CategoryEntry, ListedVariety } from '@/types/classify/classify.api'

/** Where the browser stands: what its links depend on. */
export interface Standpoint {
  classify?: CategoryEntry
  /** link of the whole category */
  url?: string
  /** sub-station */
  whid?: number | string
  colorid?: number
}

export const SUPPLIES: CategoryEntry = { id: 'qjd', name: '花艺资材' }

export const isSame = (a: CategoryEntry | undefined, b: CategoryEntry | undefined): boolean => String(a?.id) === String(b?.id)

/** Categories of the catalogue, and the special lists that have prices. */
export const hasVarieties = (classify: CategoryEntry | undefined): boolean =>
  !!classify && (!isNaN(Number(classify.id)) || ['promote', 'pinpai'].includes(String(classify.id)))

const FLAGS: Record<string, string> = { promote: '&flag=pbrand:促销商品', pinpai: '&flag=sbrand:品牌', xinpin: '&flag=pbrand:新品' }
const flagOf = ({ classify }: Standpoint) => FLAGS[String(classify?.id)] ?? ''

/** The trading hall on one variety. */
export function varietyLink(variety: ListedVariety, at: Standpoint): string {
  if (variety.url) return variety.url
  const colour = at.colorid ? `,C${at.colorid}` : ''
  return `/pages/mall/index?expand=true&keyword=PP${variety.id}${colour}${flagOf(at)}${at.whid ? `&whid=${at.whid}` : ''}`
}

/** The trading hall on the whole category, or on one of its groups. */
export function classifyLink(at: Standpoint, group: ListedVariety[] = []): string {
  if (isSame(at.classify, SUPPLIES)) return '/pages/shop/list'
  if (at.url) return at.url
  const groupId = group[0]?.group?.id
  return `/pages/mall/index?whid=${at.whid ?? ''}${flagOf(at) || `&classifyid=${at.classify?.id}`}${groupId ? `&ppgroupid=${groupId}` : ''}`
}

export const shopLink = ({ id, url }: { id: number; url?: string }): string => url || `/pages/shop/list?classifyId=${id}`
