import type { ConfirmData, ConfirmLine } from './confirm'
import type { LogisticsRule, PickupSite } from './delivery'

/** Ids are joined by ",". */
export interface ConfirmRequest {
  whid?: number | string
  cartids?: string
  prids?: string
  scpids?: string
  ruleversion?: 'V5'
  itemtype?: string
  /** what staff have filled in for the buyer */
  otherinfokey?: string
  /** price for another address than the server's choice … */
  addressid?: number
  /** … or packed together at this site */
  pickupsiteid?: number
}

/** Rules of one kind, with what there is to know about them: blocks of lines, the first one the head. */
export interface RuleGroup {
  typename?: string
  icon?: string
  typenameinfo?: string[][] | null
  items?: LogisticsRule[] | null
}

export interface ConfirmLogisticsData {
  recadvancerule?: LogisticsRule[] | null
  newadvancerule?: RuleGroup[] | null
  advanceruledata?: { count?: number; quantity?: number; weight?: number; rule?: LogisticsRule | null } | null
  /** the rule of an order that this purchase is added to holds for it too */
  bigorder?: object | null
}

/** What staff have settled for the customer beside the rows. */
export interface ProxyOrderChoices {
  addressid: number
  receiver: string
  telphone: string
  /** takes the place of the rule's own fee when above 0 */
  rulefee: number
  advanceruleid: number | string
  productremark: string
  logistpackremark: string
  remark: string
  returntype: string
  pickupsiteid: number | ''
}

export interface CheckRequest {
  addressid: number
  whid?: number | string
  cartids: string
  ltype?: number | string
  [more: string]: unknown
}

declare module '../contract' {
  interface ApiContract {
    'mall/getConfirmCart': Call<ConfirmRequest, ConfirmData>
    'mall/getCartitemDetail': Call<{ cartids: string; prids?: string; needimg: boolean }, ConfirmLine[]>
    /** an order that cannot be placed has no data */
    'mall/checkConfirmCart': Call<CheckRequest, unknown>
    'pfm/getConfirmCart': Call<ConfirmRequest, ConfirmData>
    'pfm/checkConfirmCart': Call<CheckRequest, unknown>
    /** answers the key of the proxy order */
    'mall/doMakeOrderPfm': Call<
      Partial<ProxyOrderChoices> & { whid?: number | string | null; cids: string; prids?: string | null; zrid: string },
      string
    >
    'mall/getConfirmLogitics': Call<{ rulecachekey: string }, ConfirmLogisticsData>
    'mall/setDefaultRule': Call<{ addressid: number | string; ruleid: number | string }, unknown>
    'user/getAddressPickupsitelist': Call<{ addressid: number | string; whid: number | string }, PickupSite[]>
    'mall/setPickupDefault': Call<{ pid: number }, unknown>
  }
}
