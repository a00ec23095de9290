/**
 * Signing in with the phone's own number, which the network operator vouches for. A browser cannot do that; a phone
 * shell around the app that can hands it over as `window.phoneLogin` before the app starts.
 */
export interface PhoneLogin {
  isAvailable(): boolean | Promise<boolean>
  /** asks the user in a view of the phone's own; what comes back is the proof for the server. Rejects when the user leaves */
  start(terms: PhoneLoginTerms): Promise<{ authResult?: Record<string, unknown> | null } | null | undefined>
  /** closes that view, which stays open until then */
  close(): void
}

/** The tick box of that view's terms. */
export interface PhoneLoginTerms {
  ticked: boolean
  /** whether the hint to tick it stands in the middle */
  hintCentred: boolean
  boxSize: number
  before: string
  after: string
}

export const phoneLogin = (): PhoneLogin | undefined => (window as Window & { phoneLogin?: PhoneLogin }).phoneLogin
