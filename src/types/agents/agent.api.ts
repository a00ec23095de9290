import type { TimeValue } from '../account/user'

/** Days, "yyyy-MM-dd"; null leaves that side open. */
export interface Period {
  start: string | null
  end: string | null
}

export interface AgentSite {
  name: string
  telphone?: string
  principal?: string
  address?: string
}

export interface Invitee {
  id: number
  icon?: string
  name: string
  /** member number */
  code?: string
  lasttime?: TimeValue | null
  /** of the last order for a pickup site */
  lastpicktime?: TimeValue | null
}

/** A grid agent is credited by bundles: every quantity here counts them. */
declare module '../contract' {
  interface ApiContract {
    'pickup/getPickAgent': Call<
      PageRequest & Period,
      PagedResult<AgentSite & { id: number; quantity: number }> & { stat?: { quantity: number } }
    >
    /** `boct` counts orders */
    'pickup/getPicksiteAgentInfo': Call<Period, { pickupsite?: AgentSite | null; stat?: { boct: number; quantity: number } }>
    /** `key` is "thismonth" or "lastmonth" */
    'pickup/getPickAgentIncome': Call<PageRequest & { key?: string }, PagedResult<AgentSite & { id: number; quantity?: { sumq: number } }>>
    'pickup/getPickSiteIncome': Call<Period & { pid?: string }, AgentSite & { items: { year: number; month: number; sumq: number }[] }>
    /** `selectdate` is a month; `allv` the total of all time */
    'pickup/getPicksiteAgentDetail': Call<
      PageRequest & { selectdate: string },
      PagedResult<{ id: number; reason: string; quantity: number; created?: TimeValue }> & { allv: number }
    >
    'pickup/getPicksiteRefDetail': Call<PageRequest, PagedResult<Invitee>>
  }
}
