import type { TypeObject } from '../../src/types/api/zone'
import type { Product } from '../../src/types/product'
import { classifies } from '../catalogue/varieties'
import type { Family } from '../family'
import { productOf } from '../market'

const codeOf = (id: number) => `P${String(id).padStart(6, '0')}`

/** What a rule about a product can mean: the product, its entry in the product library, or its category. */
const kinds: Record<string, [title: string, object: (product: Product) => TypeObject]> = {
  Classify: ['分类', ({ classifyid }) => classifies.find(({ id }) => id === classifyid)!],
  PProduct: ['商品库', ({ pproduct_id, pproduct_name }) => ({ id: pproduct_id, name: pproduct_name })],
  Product: ['商品', ({ id, name }) => ({ id, name, code: codeOf(id) })],
}

export const zone: Family = {
  'zone/getTypeObjsByPids': ({ model, pids }, { world }) => {
    const [title, object] = kinds[model] ?? kinds.Product!
    const found = pids.map((pid) => object(productOf(world, pid)))
    return { type: { model, title }, objs: [...new Map(found.map((each) => [each.id, each])).values()] }
  },
}
