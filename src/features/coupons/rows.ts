import { $substring } from '@/services/format/text'
import type { StoreGroup } from '@/types/coupons/wallet.api'

const KINDS: Record<string, string | undefined> = { mall: '平台券', supplier: '店铺券', shop: '资材券' }
const LONGEST_NAME = 18

/** What the coupons of the platform ("mall"), of a supplier or of a flagship store are called. */
export const kindOf = (tag: string | undefined): string | undefined => KINDS[tag ?? '']

/** A store without a picture is known by its coupons. */
export const isGroup = <C extends object>(row: C | StoreGroup<C>): row is StoreGroup<C> =>
  ('icon' in row && !!row.icon) || ('items' in row && Array.isArray(row.items))

/** Cuts the names of a list's rows; coupons inside a group keep theirs. */
export function doName(rows: { name: string }[]): void {
  for (const row of rows) row.name = $substring(row.name, LONGEST_NAME)
}
