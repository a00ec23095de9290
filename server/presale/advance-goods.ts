/*
 * Provides the shared parts of goods ordered in advance: seeding and extending the chain of
 * buyers, searching, and building the view sent to the client. The order totals are not stored but
 * computed from the chain, so a row added by joinChain shows up in the next advanceProduct.
 * Lookups and quantity checks report failure by throwing a Refusal.
 */
import type { AdvanceProduct, ChainRow } from '../../src/types/presale/presale'
import type { AdvanceFilter } from '../../src/types/presale/presale.api'
import type { Product } from '../../src/types/product/product'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { daysAgo, Refusal, timeValue } from '../core/handlers'
import { avatarOf } from '../core/pictures/avatars'
import { classifies } from '../product/catalogue/varieties'
import { stationOf } from '../product/products'

/** What pre-store and pre-sale have in common: a listed product, and the chain of those who have ordered it. */
export interface AdvanceGoods {
  /**
   * Separate from the product's own id; goodsById takes this one, while a search accepts either
   * after a "P".
   */
  id: number
  product: Product
  /** newest first */
  chain: ChainRow[]
}

/**
 * Row 0 is the newest, and each next one is 0.23 days older. Every fifth row has no picture, and
 * quantities run from 10 to 45.
 */
export const seedChain = (origin: string, length: number): ChainRow[] =>
  Array.from({ length }, (_, at) => ({
    image: at % 5 === 4 ? '' : avatarOf(origin, at),
    code: `88**${10 + ((at * 37) % 90)}`,
    number: 10 + ((at * 15) % 40),
    created: daysAgo(0.1 + at * 0.23),
  }))

export function joinChain({ chain }: AdvanceGoods, origin: string, { id, user }: Account, number: number): void {
  // Put in front to keep the newest first. The third and fourth characters of the code are masked,
  // so 881234 becomes 88**34; a shorter code stays as it is.
  chain.unshift({
    image: avatarOf(origin, id),
    code: String(user.code ?? id).replace(/(?<=^..)../, '**'),
    number,
    created: timeValue(now()),
  })
}

/**
 * The product must have a supplier, or reading its id throws.
 */
export const sellerOf = (product: Product) => ({
  id: product.supplier!.id,
  showname: product.supplier!.name,
  warehouse: stationOf(product),
})

export function advanceProduct({ id, product, chain }: AdvanceGoods): AdvanceProduct {
  const { name, images, attribute } = product
  // Rows without a picture are dropped before the cut, so the four newest pictures are shown. A
  // seeded chain of five gives a count of 120, 5 buyers and 4 pictures.
  const pictures = chain.flatMap(({ image }) => image || []).slice(0, 4)
  return {
    id,
    name,
    images,
    attribute,
    supplier: sellerOf(product),
    order: { count: chain.reduce((sum, { number = 0 }) => sum + number, 0), buyer: chain.length, images: pictures },
  }
}

/** A search for "P" and an id finds what a link has shared. */
export const found = <G extends AdvanceGoods>(all: G[], { keyword = '', classify }: AdvanceFilter): G[] =>
  all
    .filter(({ id, product }) => product.name.includes(keyword) || [`P${id}`, `P${product.id}`].includes(keyword))
    .filter(({ product }) => !classify || classify.split(',').includes(String(product.classifyid)))

export const categoriesOf = (all: AdvanceGoods[]) => classifies.filter(({ id }) => all.some(({ product }) => product.classifyid === id))

export function goodsById<G extends AdvanceGoods>(all: G[], id: unknown): G {
  const goods = all.find((each) => each.id === Number(id))
  if (!goods) throw new Refusal('商品不存在或已下架')
  return goods
}

/**
 * Stock left out counts as 0 and refuses any positive quantity. With a minimum of 10, a maximum of
 * 50 and a stock of 30, 30 passes and 40 fails on stock.
 */
export function checkQuantity(quantity: number, { minquantity = 1, maxquantity }: AdvanceProduct, stock = 0): void {
  if (!Number.isInteger(quantity) || quantity < minquantity) throw new Refusal(`${minquantity}扎起订`)
  if (maxquantity && quantity > maxquantity) throw new Refusal(`每单限购${maxquantity}扎`)
  if (quantity > stock) throw new Refusal(`库存不足，仅剩${stock}扎`)
}
