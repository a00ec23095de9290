import type { ModelName } from '../app/share'
import type { AreaIds } from './office.api'

/** Numbers come as numbers and go back as they were typed. */
type Typed = number | string

export interface MarkupTier {
  min: Typed
  max: Typed
  /** the price, as an expression that only the server reads */
  exp: string
  /** when it was added, ms */
  key: number
}

/** What a rule says about one category, catalogue product or product; about all others with the model "None". */
export interface RuleEntry {
  model: ModelName
  id: number
  /** "<model>:<id>" */
  key: string
  text: string
  aprice?: MarkupTier[]
  /** yuan a kg */
  trsfee?: { id: number; name: string; fee: Typed }[]
}

export interface RuleList {
  items?: RuleEntry[] | null
}

export const RULE_STATUS = { removed: -1, off: 0, inReview: 100, on: 1000 } as const

/** The terms under which the marketplace serves some areas. */
export interface ZoneRule {
  id: number
  name: string
  status: number
  status_text: string
  editable?: boolean
  user?: { showname: string } | null
  uphone: string
  /** the city manager's commission, percent */
  crate: Typed
  bigtype: number
  bigtype_text: string
  areas: number[]
  areas_text?: string
  /** kg from which an order ships free */
  minweight: Typed
  shortfee: Typed
  data?: {
    arearule?: RuleList
    transrule?: RuleList
    include?: { items?: unknown[] }
    exclude?: { items?: unknown[] }
  } | null
}

/** A rule in the editor; a new one has no `id`. */
export interface RuleForm extends Partial<Omit<ZoneRule, 'id' | 'areas' | 'data'>> {
  id?: number | ''
  areas: AreaIds
  data: NonNullable<ZoneRule['data']>
  transfree: boolean
  enable: boolean
}

declare module '../contract' {
  interface ApiContract {
    /** `editable`: the agent may create rules */
    'zone/getZoneRules': Call<PageRequest & { status?: string }, PagedResult<ZoneRule> & { editable?: boolean }>
    'zone/getZoneRule': Call<{ zrid: number | string }, ZoneRule>
    'zone/saveZoneRule': Call<RuleForm, ZoneRule & { tips?: string }>
    'zone/deleteZoneRule': Call<{ zrid: number | string }, { id: number }>
  }
}
