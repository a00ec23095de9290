/*
 * Lets a large supplier offer other suppliers' goods by binding a source product to one of its
 * own, and also edits price, sale state and video of products. Bindings are kept per user as
 * references to the product objects, so lists show a source's current stock. Each change to the
 * bindings is followed by markSources, which copies the source ids to the signed-in user's record.
 */
import type { Product } from '../../src/types/product/product'
import { PRODUCT_STATUS } from '../../src/types/supplier/product'
import { userSlice } from '../core/devices'
import { handle, paged, Refusal, signedIn, type Context } from '../core/handlers'
import { productOf } from '../product/products'
import { addProduct, attributeText, callingSupplier, checkedPrice, goodsOf, ownProduct, sellerView, setOnSale, setPrice } from './goods'

const BRANDS = ['平台精选', '先检后卖', '促销商品', '实拍', '新品'].map((value, at) => ({ id: at + 1, value }))

/**
 * `lastId` only grows, so the id of a deleted binding is not given out again.
 */
const bindings = userSlice(() => ({ list: [] as { id: number; source: Product; target: Product }[], lastId: 0 }))

/** Only large suppliers sell others' goods, and film them. */
function largeSupplier(context: Context) {
  if (!signedIn(context).user.supplier?.flag?.includes('[bigsup]')) throw new Refusal('您没有代卖权限')
  return callingSupplier(context)
}

const bindingsOf = (context: Context) => bindings(context.device, signedIn(context))

/**
 * Rebuilds the whole list from the bindings and so must run after they change. Its callers have
 * passed largeSupplier, which is why a supplier can be assumed here.
 */
function markSources(context: Context): void {
  signedIn(context).user.supplier!.bindsrcs = bindingsOf(context).list.map(({ source }) => source.id)
}

handle({
  'sup/getDMProducts': (request, context) => {
    const { device } = context
    const supplier = largeSupplier(context)
    const { list } = bindingsOf(context)
    // A missing, zero or non-numeric id means that no source is chosen, and the plain list of own
    // goods is returned.
    const source = Number(request.srcpid) ? productOf(device, request.srcpid) : undefined
    // Compares object identity. Without a source it finds nothing, since each binding has one.
    const bound = list.find((each) => each.source === source)?.target
    // With a source, only goods of its class can be chosen as a target. The suggested one is the
    // bound product, or else the first with the same pproduct_id.
    const goods = goodsOf(device, supplier).filter(({ classifyid }) => !source || classifyid === source.classifyid)
    const rows = goods.map((product) => ({
      ...sellerView(device, product),
      srccount: list.filter(({ target }) => target === product).length,
    }))
    return {
      ...paged(rows, request),
      srcp: source && sellerView(device, source),
      title: source ? undefined : '代卖商品',
      dstpid: (bound ?? goods.find(({ pproduct_id }) => pproduct_id === source?.pproduct_id))?.id,
      bindproduct: bound && { supname: supplier.name, name: bound.name, attr_text: attributeText(bound) },
    }
  },
  'sup/bindDMProduct': ({ srcpid, dstpid }, context) => {
    const { device } = context
    const supplier = largeSupplier(context)
    const source = productOf(device, srcpid)
    if (source.supplier?.id === supplier.id) throw new Refusal('不能代卖自己的商品')
    // Without a target a new product is made from the source. Its stock is passed explicitly
    // because addProduct would otherwise start it at 0.
    const target = dstpid ? ownProduct(device, supplier, dstpid) : addProduct(device, supplier, source, { stock: source.stock })
    const own = bindingsOf(context)
    // A source has at most one binding, so binding it again replaces the old one under a new id.
    // One target can still collect several sources.
    own.list = [...own.list.filter((each) => each.source !== source), { id: ++own.lastId, source, target }]
    markSources(context)
    return { bind: { srcproduct_id: source.id } }
  },
  'sup/getDMProductBinds': ({ dstpid }, context) => {
    // ownProduct refuses an id that belongs to another supplier, so only bindings of the caller's
    // goods are listed.
    const product = ownProduct(context.device, largeSupplier(context), dstpid)
    const items = bindingsOf(context)
      .list.filter(({ target }) => target === product)
      .map(({ id, source }) => ({
        id,
        srcproduct_id: source.id,
        srcproduct: sellerView(context.device, source),
        srcsupplier: source.supplier,
        stockmode: 1,
        stockmode_text: '同步库存',
        sales: 0,
        dststock: source.stock,
      }))
    return { items }
  },
  'sup/delDMProductBinds': ({ pbids }, context) => {
    // Called only for its refusal; the supplier it returns is not needed.
    largeSupplier(context)
    const own = bindingsOf(context)
    // Ids that match no binding are ignored. The target product itself stays.
    own.list = own.list.filter(({ id }) => !pbids.includes(id))
    markSources(context)
    return {}
  },
  'supmng/setProducts': ({ ids, price, status }, context) => {
    const product = ownProduct(context.device, callingSupplier(context), ids)
    // Compared with undefined so that a price of 0 still reaches checkedPrice and is refused,
    // instead of being passed over.
    if (price !== undefined) setPrice(product, checkedPrice(price))
    // Any status other than `on` takes the product off sale; a locked product is refused in
    // setOnSale.
    if (status !== undefined) setOnSale(context.device, product, Number(status) === PRODUCT_STATUS.on)
    return { items: [sellerView(context.device, product)] }
  },
  'sup/readyProductVideo': ({ pid }, context) => {
    largeSupplier(context)
    const product = productOf(context.device, pid)
    const form = { video: product.video ?? null, productbrands: product.productbrands ?? null }
    return { product: sellerView(context.device, product), form, brands: BRANDS }
  },
  'sup/saveProductVideo': ({ pid, video, productbrands }, context) => {
    largeSupplier(context)
    // An empty address passes, and the line below then clears the stored video.
    if (video && !/^https?:\/\//.test(video)) throw new Refusal('视频地址不正确')
    Object.assign(productOf(context.device, pid), { video: video || undefined, productbrands: productbrands ?? '' })
    return { id: pid }
  },
})
