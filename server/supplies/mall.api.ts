import { handle, paged } from '../core/handlers'

const SELLERS = ['花艺包装旗舰店', '巧手花艺工具']

const goods = (
  [
    ['韩式雾面包装纸 20 张', 'rose-pink', 12.8, 1],
    ['缎面丝带 4cm × 22m', 'lisianthus-champagne', 6.5, 1],
    ['牛皮纸手提袋 10 个', 'tulip-pink', 15, 1],
    ['圆形抱抱桶花盒', 'carnation-red', 9.9, 1],
    ['碳钢花艺剪刀', 'chrysanthemum-yellow', 26, 2],
    ['玫瑰打刺钳', 'rose-red', 8.8, 2],
  ] as const
).map(([name, picture, price, classify], at) => ({
  ...{ id: at + 1, name, picture, price, classify, stock: 500 },
  shopseller: { id: classify, showname: SELLERS[classify - 1] },
}))

handle({
  'shop/getMallShop': (request, { origin }) => {
    const { keyword = '', q__shopclassify_id: classify, q__shopseller_id: seller, flag } = request
    const wanted = goods.filter(
      (each) =>
        each.name.includes(keyword) &&
        (!classify || each.classify === Number(classify)) &&
        (!seller || each.shopseller.id === Number(seller)) &&
        (flag !== 'needreward' || each.id % 2),
    )
    return paged(
      wanted.map(({ picture, ...each }) => ({ ...each, images: `${origin}/pictures/${picture}.webp` })),
      request,
    )
  },
})
