/*
 * Supplies the two places where bought goods can land: a supplier's own product, made from a model
 * of the same variety, and a buyer's international catalogue. The catalogue starts with one entry
 * per variety, without stock, priced at one and a half times the variety and rounded up, so 3.5
 * becomes 6.
 */
import type { Product, Supplier } from '../../src/types/product/product'
import type { IntProduct } from '../../src/types/sourcing/demand'
import { userSlice, type Device } from '../core/devices'
import { varieties, type Variety } from '../product/catalogue/varieties'
import { addProduct, allGoods } from '../supplier/goods'
import { pictureOf } from './catalogue'

export function newOwnProduct(device: Device, supplier: Supplier, variety: Variety, attribute: Product['attribute']): Product {
  // Relies on at least one product of the variety existing, on sale or in the storeroom.
  const model = allGoods(device).find(({ pproduct_id }) => pproduct_id === variety.id)!
  // The attribute is copied so that the product and the order line do not share one object.
  return addProduct(device, supplier, model, { name: variety.name, attribute: { ...attribute } })
}

/** The catalogue of a buyer's international edition. */
export const internationalProducts = userSlice((_account, device): (IntProduct & { stock: number })[] =>
  varieties.map((variety, at) => ({
    id: at + 1,
    name: `${variety.name}（出口）`,
    images: pictureOf(variety, device.origin),
    stock: 0,
    price: Math.ceil(variety.price * 1.5),
    attribute_text: `${variety.colour} A ${variety.norm}`,
  })),
)
