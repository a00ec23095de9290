import type { Product } from '../../src/types/product/product'
import type { TypeObject } from '../../src/types/zone/zone.api'
import { handle } from '../core/handlers'
import { classifies } from '../product/catalogue/varieties'
import { productOf } from '../product/products'

const codeOf = (id: number) => `P${String(id).padStart(6, '0')}`

/** What a rule about a product can mean: the product, its entry in the product library, or its category. */
const kinds: Record<string, [title: string, object: (product: Product) => TypeObject]> = {
  Classify: ['分类', ({ classifyid }) => classifies.find(({ id }) => id === classifyid)!],
  PProduct: ['商品库', ({ pproduct_id, pproduct_name }) => ({ id: pproduct_id, name: pproduct_name })],
  Product: ['商品', ({ id, name }) => ({ id, name, code: codeOf(id) })],
}

handle({
  'zone/getTypeObjsByPids': ({ model, pids }, { device }) => {
    const [title, object] = kinds[model] ?? kinds.Product!
    const found = pids.map((pid) => object(productOf(device, pid)))
    return { type: { model, title }, objs: [...new Map(found.map((each) => [each.id, each])).values()] }
  },
})
