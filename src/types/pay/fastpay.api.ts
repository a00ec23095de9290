/** A bank card on which quick pay is open. */
export interface FastPayCard {
  id: number | string
  title?: string
  /** the bank's logo */
  image?: string | null
  accttype_text?: string
  /** the bank card itself */
  card?: { id: number | string } | null
}

declare module '../contract' {
  interface ApiContract {
    'pay/getFastPayCards': Call<object, { cards: FastPayCard[] }>
  }
}
