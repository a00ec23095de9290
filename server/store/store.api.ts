/*
 * Answers what a store page asks: the supplier's profile, classes, products, comments and filter
 * choices. Everything starts from the goods that the hall's query finds, narrowed to one supplier
 * by soldBy, so a store shows nothing the hall would leave out. Reviews are gathered from these
 * goods, and the counts in the profile and the comment list use the same selection.
 */
import type { Product } from '../../src/types/product/product'
import type { Store } from '../../src/types/store/store.api'
import { handle, paged, Refusal, type Context } from '../core/handlers'
import { offersFor } from '../coupons/coupons'
import { attributesOf, found, sorted } from '../hall/goods-query'
import { phoneOf, suppliers } from '../product/catalogue/sellers'
import { classifies } from '../product/catalogue/varieties'
import { isFavourite, seenBy } from '../product/favourites'
import { kindOf, reviewsOf } from '../product/review.api'

/**
 * Chosen by supplier id modulo the length, so a store keeps the same one on each request; id 12
 * takes index 5.
 */
const PRINCIPALS = ['李春梅', '杨建国', '普丽华', '马文斌', '陈小满', '蔡雨晴', '白玉兰']

/**
 * Supplier ids may come as text; goods without a supplier never match.
 */
const soldBy = (supid: unknown, goods: Product[]) => goods.filter(({ supplier }) => supplier?.id === Number(supid))
const goodsOf = (supid: unknown, context: Context) => soldBy(supid, found({}, context))

/**
 * Only the first three goods contribute, and their reviews are merged newest first. A store
 * without goods has none.
 */
const reviews = (supid: unknown, context: Context) =>
  goodsOf(supid, context)
    .slice(0, 3)
    .flatMap(({ id }) => reviewsOf(id, context.origin))
    .sort((a, b) => b.created!.timestamp - a.created!.timestamp)

function storeOf(supid: unknown, context: Context): Store {
  const { device } = context
  const supplier = suppliers.find(({ id }) => id === Number(supid))
  if (!supplier) throw new Refusal('商家不存在')
  const { id, name, regions = '', is_new } = supplier
  // Offers with `shop` set are left out; the rest are split below into coupons and red packets by
  // is_redpacket.
  const offers = offersFor(device, device.account).filter(({ subid, shop }) => subid === id && !shop)
  const said = reviews(id, context)
  // Kinds 0, 1 and 2 fill good, normal and bad in the comment group.
  const count = (kind: number) => said.filter(({ product_star }) => kindOf(product_star) === kind).length
  // The order of the spread matters: the fields before `...supplier` are defaults that the
  // supplier's own values replace, while those after it are computed and win over them.
  return {
    supliertrade: true,
    icon: goodsOf(id, context)[0]?.images?.split(';')[0],
    code: `S${1000 + id}`,
    principal: PRINCIPALS[id % PRINCIPALS.length],
    address: `云南省${regions.replace(' ', '')}花卉产业园 ${id} 号棚`,
    phone: phoneOf(supplier),
    markettips: '商家信息由平台核验，请在平台内交易，线下付款不受保障。',
    intro: is_new ? '' : `${name}自有大棚 ${id * 6} 亩，每天清晨采摘，分级后直送冷库。\n支持 24 小时售后，老客户可预留。`,
    ...supplier,
    iscollected: isFavourite(device, 'supplier', id),
    coupon: offers.filter(({ is_redpacket }) => !is_redpacket),
    redpacket: offers.filter(({ is_redpacket }) => is_redpacket),
    tabs: id === 12 ? [{ title: '资讯', type: 'url', url: '/pages/news/list' }] : [],
    commentgroup: { good: count(0), normal: count(1), bad: count(2) },
  }
}

handle({
  'mall/getSupplierInfoData': ({ supid }, context) => storeOf(supid, context),
  'mall/getSupplierClassifies': ({ supid }, context) => {
    // Classes come from the goods actually found, so one without goods in this store is not
    // offered.
    const goods = goodsOf(supid, context)
    return classifies.filter(({ id }) => goods.some(({ classifyid }) => classifyid === id))
  },
  'mall/getSupplierProducts': (request, context) => {
    const { supid, cid, q__name__icontains: words, orderby } = request
    // The request is spread first so that the renamed class and search word override it. Empty
    // values stand for no restriction given.
    const goods = soldBy(supid, found({ ...request, q__classify_id__in: cid || '', keyword: words ?? '' }, context))
    // Sorting runs over all matches before paged cuts out a page; otherwise each page would be
    // ordered only within itself.
    return paged(
      sorted(goods, orderby).map((product) => seenBy(context.device, product)),
      request,
    )
  },
  'mall/getSuppliercomments': (request, context) =>
    paged(
      reviews(request.supid, context).filter(({ product_star }) => request.type === -1 || kindOf(product_star) === request.type),
      request,
    ),
  'mall/getSupplierDataDic': ({ supid }, context) => attributesOf(goodsOf(supid, context)),
})
