/*
 * Lists supplier addresses, each with an account and a text or pattern that the page shows. Where
 * an address holds {oid}, prepare runs against the sample server and returns the value under that
 * same key, so the two names have to agree.
 */
import type { Sample, SampleServer } from '../support/samples'

/**
 * Takes the first advertising order in status confirm from the server instead of a fixed id. The
 * sample data must hold at least one, since reading the id of a missing first item throws.
 */
const queued = async ({ api }: SampleServer) => ({ oid: (await api('supmng/getAdPositionOrder', { status: 'confirm' })).items[0].id })

export const samples: Sample[] = [
  { address: '/pages/supplier/ad/adlist', as: 'grower', shows: '可插队' },
  { address: '/pages/supplier/ad/confirm?aids=2', as: 'grower', shows: '已认购商品排序' },
  { address: '/pages/supplier/ad/products', as: 'grower', shows: '库存：' },
  { address: '/pages/supplier/ad/albuy', as: 'grower', shows: '已达标' },
  { address: '/pages/supplier/ad/orderdetail?oid={oid}', as: 'grower', shows: '仅可向上递增修改一次', prepare: queued },
  { address: '/pages/supplier/ad/modify?oid={oid}', as: 'grower', shows: '对赌目标销量', prepare: queued },
  { address: '/pages/supplier/scoregenre', as: 'supplier', shows: /送货时间\d+分/ },
  { address: '/pages/supplier/origin/products', as: 'supplier', shows: '玫瑰默认规则' },
  { address: '/pages/supplier/origin/addprice', as: 'supplier', shows: '仓储费设置' },
  { address: '/pages/supplier/origin/editrule?aid=101', as: 'supplier', shows: '仓储费设置' },
  { address: '/pages/supplier/dm/bind?pid=1010', as: 'supplier', shows: '创建新商品关联' },
  { address: '/pages/supplier/dm/upvideo?pid=1010', as: 'supplier', shows: '先检后卖' },
  { address: '/pages/supplier/order/checkin', as: 'staff', shows: '合计:' },
  { address: '/pages/supplier/sign?code=880003', as: 'supplier', shows: '会员号：880003' },
  { address: '/pages/supplier/stockstatis', as: 'supplier', shows: '合计' },
  { address: '/pages/supplier/sales', as: 'supplier', shows: '汇总' },
]
