import type { TimeValue } from '../account/user'
import type { CollectProduct } from '../collect/collect'
import type { ListedSale } from '../flash-sales/sale.api'
import type { AttributeName, Product, Supplier } from '../product/product'
import type { ShopProduct } from '../supplies/shop-product'
import type { SocialPost } from './social'

export interface Member {
  id: number
  showname?: string
  icon?: string
}

/** A kind of post: "fastshare", "videogoods", "flowerart" … */
export interface InfoTag {
  id: number
  key: string
  name: string
}

export interface PermissionOption {
  value: number
  text: string
}

/** the permission under which a post is seen, or downloaded, for money */
export const PAID = 1000
/** status of a post that needs no review */
export const PUBLISHED = 10

export type AttributeTexts = Partial<Record<AttributeName, string>>

interface Summary {
  id: number
  name: string
  supplier?: Supplier | null
  shopseller?: ShopProduct['shopseller']
}

export interface GoodsSummary extends Summary {
  type: 'product' | 'shopproduct'
  img_array?: string[]
  is_saling?: boolean
  stock: number
  attribute_dict?: AttributeTexts
  price: number
  nprice?: number
}

export interface CollectSummary extends Summary, CollectProduct {
  type: 'collectionproduct'
  pickprice?: number
}

export interface FlashSummary extends ListedSale {
  type: 'seckillproduct'
  shopseller?: undefined
}

export type ProductSummary = GoodsSummary | CollectSummary | FlashSummary

/** A flower product or one of the supplies mall, as a post carries it. */
export interface LinkedProduct extends Partial<Product>, Pick<ShopProduct, 'shopseller'> {
  id: number
  is_saling?: boolean
  /** its seller is trading now */
  supliertrade?: boolean
}

export interface Post extends SocialPost {
  tag?: Partial<InfoTag> | null
  address?: string
  /** the video fills the screen */
  video_full?: boolean
  first_product?: ProductSummary | null
  products?: LinkedProduct[] | null
  is_myself?: boolean
  is_following?: boolean
  /** how many comments and views */
  comment?: number
  browse?: number
  /** the viewer's unread messages */
  messagecount?: number
  d_unlock_price?: number
  /** set by the client once the detail is merged in */
  detail_load?: boolean
}

export interface PostComment {
  id: number
  user?: Member | null
  content?: string
  /** the writer's region */
  iploc?: string
  /** not 0 while it is pinned */
  ordering?: number
  voteup?: number
  is_voteup?: boolean
  created?: TimeValue
  /** who wrote the post */
  info_user_id?: number
  children?: PostComment[] | null
}
