/*
 * Connects varieties, sellers' products and the attribute dictionary for the sourcing requests.
 * Attributes travel in two forms, a record of ids and a map of dictionary entries; attributesOf
 * and recordOf convert between them, and hasAttributes compares by id. Stock is read from the
 * products at each call, so views follow what sellers have now.
 */
import type { AttributeName, Product } from '../../src/types/product/product'
import type { AttributeRecord, CatalogueProduct } from '../../src/types/sourcing/demand'
import type { Device } from '../core/devices'
import { Refusal } from '../core/handlers'
import { dictionary, word } from '../product/catalogue/dictionary'
import { varieties, type Variety } from '../product/catalogue/varieties'
import { products } from '../product/products'

/**
 * Drives both conversions and the comparison. A record's keys are these names with "_id" added.
 */
const NAMES: AttributeName[] = ['color', 'level', 'norm', 'length', 'maturity', 'flaw', 'feature']

/**
 * Takes ids as text or number, and returns the shared entry itself, which other code compares by
 * identity.
 */
export function varietyOf(id: unknown): Variety {
  const variety = varieties.find((each) => each.id === Number(id))
  if (!variety) throw new Refusal('品种不存在')
  return variety
}

export const pictureOf = (variety: Variety, origin: string): string => `${origin}/pictures/${variety.picture}.webp`

/** What sellers have of a variety right now. */
export const stockOf = (device: Device, varietyId: unknown): Product[] =>
  [...products(device).values()].filter(({ pproduct_id, stock }) => pproduct_id === Number(varietyId) && stock > 0)

/**
 * A name whose id is missing or not in the dictionary is left out of the result, so hasAttributes
 * later treats it as not asked for.
 */
export function attributesOf(record: Partial<AttributeRecord>): NonNullable<Product['attribute']> {
  const words = dictionary(NAMES)
  const named = NAMES.map((name) => [name, words[name]!.find(({ id }) => id === Number(record[`${name}_id`]))] as const)
  return Object.fromEntries(named.filter(([, entry]) => entry))
}

/**
 * An attribute that the product lacks becomes 0, so the record has a key for every name.
 */
export const recordOf = ({ attribute }: Pick<Product, 'attribute'>) =>
  Object.fromEntries(NAMES.map((name) => [`${name}_id`, attribute?.[name]?.id ?? 0])) as AttributeRecord

/** Whether a product has every attribute that is set. */
export const hasAttributes = (product: Product, wanted: Product['attribute']): boolean =>
  NAMES.every((name) => !wanted?.[name] || product.attribute?.[name]?.id === wanted[name].id)

export function varietyView(device: Device, variety: Variety): CatalogueProduct {
  // Looks up the id of each word and joins them with commas: words with ids 3 and 7 give "3,7".
  const ids = (type: string, ...values: string[]) => values.map((value) => word(type, value).id).join(',')
  // Varieties of class 1 are offered in mixed colours besides their own.
  const colours = [variety.colour, ...(variety.classify === 1 ? ['混色'] : [])]
  const picture = pictureOf(variety, device.origin)
  return {
    id: variety.id,
    name: variety.name,
    firstimg: picture,
    images: picture,
    price: variety.price,
    unit: word('unit', '扎'),
    colors: ids('color', ...colours),
    colorsmap: colours.map((colour) => word('color', colour)),
    levels: ids('level', 'A', 'B', 'C', 'D', 'O'),
    norms: ids('norm', variety.norm),
    lengths: ids('length', '40cm', '50cm', '60cm'),
    maturities: ids('maturity', '3度', '2.5度'),
    localstock: stockOf(device, variety.id).length > 0,
  }
}
