import { APP } from '@/runtime/pages'
import { callAny } from '@/services/api/api'
import { useUserStore } from '@/store/user'

const ROLES = ['supplier', 'shipper', 'laborer']

/** The role in which the signed-in user works; null for a visitor and for a merchant without one. */
export function $getOddMCKey(): string | null {
  const { id, merchant } = useUserStore().user
  if (!id) return null
  return merchant ? (ROLES.find((role) => merchant[role]) ?? null) : 'user'
}

const mayDo =
  (apiname: string) =>
  async (op: string): Promise<true | undefined> =>
    (await callAny(APP, apiname, { op }))?.data ? true : undefined

/** Whether the user's post allows an operation. */
export const $checkSupplierOperation = mayDo('sup/checkStaffOpration')
export const $checkShipperOperation = mayDo('shp/checkStaffOpration')
