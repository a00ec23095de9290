/** One entry of a claim's conversation. */
export interface AftersalesMessage {
  /** the author's user id */
  id?: number
  /** "buyer", "supplier"; anything else is customer service */
  genre?: string
  name?: string
  time?: string
  text?: string
  /** joined by ";" */
  images?: string
  video?: string
  avatar?: string
}

export interface ClaimedItem {
  id: number
  name: string
  image?: string
  /** in words */
  attribute?: string
  price?: number
  /** bundles */
  quantity?: number | string
  /** what a bundle holds: "20枝" */
  norm?: string
}

/** What the buyer fills in. */
export interface ClaimContent {
  /** ids of the dictionary's problem types */
  aftersalereason?: string[]
  describe?: string
  quantity?: number | string
  expect?: string
  /** joined by ";" */
  images?: string
  video?: string
}

export interface ClaimApplication {
  tag: 'aftersales'
  /** the sub-order and its line */
  subid: number
  itemid: number
  /** 2 for the second claim */
  aftersalestype: number | string
  datajson: ClaimContent
}

export interface PhoneGroup {
  /** "售后电话" or "投诉电话" */
  key: string
  phones?: string[] | null
}

/** The claim on one line of an order, filed or not, with all that its pages need. */
export interface AftersalesForm extends ClaimContent {
  /** of the sub-order */
  id: number
  ordernum?: string
  suppliername?: string
  status?: string
  productinfo?: string
  item?: ClaimedItem | null
  /** what each of the photos is to show */
  aftersales_images?: { img?: string }[] | null
  /** `ismust`: the example video has to be watched first */
  userstat?: { ismust?: boolean; video?: string } | null
  /** absent until a claim is filed */
  aftersalesid?: number
  /** set once it has been handled */
  handeltime?: unknown
  communicate?: AftersalesMessage[] | null
  complaint?: PhoneGroup[] | null
  /** `supvalue`: yuan that the supplier offers */
  supconfig?: { supvalue?: number } | null
}

declare module '../contract' {
  interface ApiContract {
    'user/getOrderAftersales': Call<{ oid?: string; itemid?: string; aftersalestype?: number | string }, AftersalesForm>
    'user/changeAftersales': Call<{ aftersalesid?: number; text: string; images: string }, object>
    'user/actionApplyAftersales': Call<{ action: 'pass'; apid?: number }, object>
  }
}
