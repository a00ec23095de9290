import type { ClaimApplication } from '../claims/claim.api'
import type { SiteRecord } from '../sites/site.api'

/** Anything that a user applies for; `tag` names the kind. */
export type Application = SiteRecord | ClaimApplication

declare module '../contract' {
  interface ApiContract {
    'user/saveApply': Call<Application, { id: number }>
  }
}
