export interface ConsentField {
  /** "realname", "bankcard"; any other is a text */
  type: string
  /** the key under which the value is submitted; without one it is only shown */
  field?: string
  title: string
  required?: boolean
  help?: string
  placeholder?: string
  value?: string | number | null
  /** the chosen certification or card; `_tips` tells what is still pending about it */
  object?: { _tips?: string; image?: string | null; title?: string } | null
}

/** What an outside organisation asks the user to authorise. */
export interface ConsentForm {
  tag: string
  title?: string
  logo?: string
  subtitle?: string
  company?: string
  fields?: ConsentField[]
  detail?: string
  agreement?: { title: string; tag?: string; url?: string; checked?: boolean } | null
  /** by action; "cancel" and "confirm" act, others only ask their question */
  button?: Record<string, { text: string; query?: string }>
}

declare module '../contract' {
  interface ApiContract {
    'user/readyAppAuth': Call<{ tag: string }, ConsentForm>
    'user/submitAppAuth': Call<{ tag: string; data: Record<string, ConsentField['value']> }, { auth?: unknown }>
  }
}
