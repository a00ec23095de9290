/** The server's names of object kinds. */
export type ModelName =
  | 'Product'
  | 'PProduct'
  | 'Classify'
  | 'Supplier'
  | 'SeckillProduct'
  | 'CollectProduct'
  | 'CollectionProduct'
  | 'CollectionSpokeProduct'
  | 'RecColumn'
  | 'LiveRoom'
  | 'News'
  | 'SocialInfo'
  | 'ShopProduct'
  | 'ShopStore'
  | 'ADLayout'
  | 'CouponPromotion'
  | 'makeorder'
  | 'score'
  | 'None'

export interface ShareData {
  title?: string
  content?: string
  /** picture of the card; `image` and then the logo take its place */
  imageUrl?: string
  image?: string
  /** the app page that the share opens, with its query */
  path?: string
  objid?: number | string
  model?: ModelName
  /** of a pre-store or pre-sale product */
  pid?: number
  /** second line of a post of the social feed */
  summary?: string
  /** who invites; it travels with the record */
  _promote_user_id?: number
}

/** Asks for leave to let somebody else see or do something for the user for a while. */
export interface GrantRequest {
  /** scan-checking a big order, or seeing a day's delivery list */
  target: 'scanorder' | 'deliveryorder'
  path?: string
  subtitle?: string
  data: Record<string, unknown>
}
