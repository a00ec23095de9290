import type { Family } from '../family'

const flowers = ['卡罗拉红玫瑰', '雪山白玫瑰', '粉荔枝玫瑰', '紫色洋桔梗', '蓝绣球', '粉色康乃馨', '铁炮百合']
const categories = ['玫瑰', '洋桔梗', '绣球', '康乃馨', '百合']

const nameOf = (names: string[], id: number) => names[id % names.length]!

export const zone: Family = {
  'zone/getTypeObjsByPids': ({ model, pids }) => {
    if (model === 'Classify') {
      const ids = [...new Set(pids.map((pid) => pid % categories.length))]
      return { type: { model, title: '分类' }, objs: ids.map((id) => ({ id: id + 1, name: categories[id]! })) }
    }
    const objs = pids.map((id) => ({ id, name: nameOf(flowers, id), code: `P${String(id).padStart(6, '0')}` }))
    return { type: { model, title: model === 'Product' ? '商品' : '商品库' }, objs }
  },
}
