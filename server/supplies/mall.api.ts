/*
 * Answers the read-only requests of the mall: departments, product lists, product pages, store
 * pages and comments. Lists take a common path: found filters and sorts the device's supplies,
 * productView shapes them and paged cuts out the page. The main list also goes through screened,
 * while its screening choices are taken from the result before that step. Comments are picked by
 * product when a pid is given, otherwise by store.
 */
import type { MallShopQuery } from '../../src/types/supplies/mall.api'
import type { Device } from '../core/devices'
import { handle, paged, timeValue } from '../core/handlers'
import { avatarOf } from '../core/pictures/avatars'
import { isFavourite } from '../product/favourites'
import {
  attributesOf,
  className,
  departmentOf,
  departments,
  productView,
  sellerView,
  skuView,
  storeOf,
  supplies,
  supplyOf,
  type Supply,
} from './catalogue'
import { comments } from './comments'
import { storeOffers } from './coupons'
import { supplyPicture } from './pictures'

const distinct = <T>(values: T[]) => [...new Set(values)]

/**
 * Each key is the group name sent to the client, and its function reads the values a product has
 * in that group. A new entry here takes part in both screeningOf and screened.
 */
const SCREENS: Record<string, (supply: Supply) => string[]> = {
  材质: ({ material }) => [material],
  // Variants without a colour add nothing, because flatMap flattens the empty list away.
  颜色: ({ variants }) => variants.flatMap(({ color }) => color ?? []),
}

/**
 * Keys are the orderby values a request may name, without the leading minus that reverses them.
 */
const MEASURES: Record<string, (supply: Supply) => number> = {
  sales: ({ sales }) => sales,
  price: ({ price }) => price,
  calcdistance: ({ store }) => storeOf(store).calcdistance,
}

/**
 * A group in which no product has a value is left out, so the client gets no empty choice.
 */
const screeningOf = (all: Supply[]) =>
  Object.fromEntries(
    Object.entries(SCREENS).flatMap(([name, read]) => (all.flatMap(read).length ? [[name, distinct(all.flatMap(read))]] : [])),
  )

/** Of each group's chosen values a product has one. */
function screened(device: Device, all: Supply[], filters = '[]'): Supply[] {
  // The chosen values arrive as one flat JSON list without their groups, so each group has to pick
  // out its own.
  const chosen = JSON.parse(filters) as string[]
  return Object.values(SCREENS).reduce((left, read) => {
    // Looked up in all supplies, not just those left: a chosen value that exists but fits none of
    // the results then empties the list instead of being ignored.
    const wanted = supplies(device)
      .flatMap(read)
      .filter((value) => chosen.includes(value))
    // Values of one group are alternatives, while groups add up: with two colours and a material
    // chosen, a product needs that material and either colour. A group with nothing chosen lets
    // everything through.
    return wanted.length ? left.filter((each) => read(each).some((value) => wanted.includes(value))) : left
  }, all)
}

function found(device: Device, query: MallShopQuery): Supply[] {
  const { keyword = '', orderby = '', q__price__gte: least = 0, q__price__lte: most = Infinity, q__shopseller_id: seller } = query
  // Absent ids drop out. Each one left must be the product's class or its department, so a
  // department id takes in all its classes.
  const classes = [query.q__shopclassify_id, query.q__shopclassify__parent_id].filter(Boolean).map(Number)
  // An unknown or empty orderby measures everything as 0, and the stable sort then keeps the
  // catalogue's order. "-price" puts the dearest first.
  const measure = MEASURES[orderby.replace('-', '')] ?? (() => 0)
  // Price limits are inclusive. For iscollection it is enough that either the product or its store
  // is a favourite. Sorting works on the new array from filter, so the device's own list keeps its
  // order.
  return supplies(device)
    .filter(
      ({ id, name, classify, store, price, stock }) =>
        (name + className(classify)).includes(keyword.trim()) &&
        classes.every((wanted) => wanted === classify || wanted === departmentOf(classify)) &&
        (!seller || store === Number(seller)) &&
        price >= least &&
        price <= most &&
        (!query.canbuy || stock > 0) &&
        (!query.iscollection || isFavourite(device, 'shopseller', store) || isFavourite(device, 'shopproduct', id)) &&
        (query.freighttype === undefined || query.freighttype === storeOf(store).freeFreight) &&
        (query.flag !== 'needreward' || id % 2),
    )
    .sort((a, b) => (measure(a) - measure(b)) * (orderby.startsWith('-') ? -1 : 1))
}

/** What the supplies mall shows to anybody. */
handle({
  'shop/getTopShopClassify': ({ parents }, { origin }) =>
    departments
      .map(([name, classes], at) => ({
        id: at + 1,
        name,
        items: classes.map(([title, shape, tone], place) => ({
          id: (at + 1) * 10 + place,
          name: title,
          image: supplyPicture(origin, shape, tone),
        })),
      }))
      .filter(({ id }) => !parents || id === Number(parents)),

  'shop/getMallShop': (request, { device, origin }) => {
    const all = found(device, request)
    const listed = screened(device, all, request.filters).map((each) => productView(each, origin))
    // Choices come from the unscreened list; otherwise picking one colour would make the others
    // disappear from the screen.
    return { ...paged(listed, request), screening: screeningOf(all) }
  },

  'shop/getReadyAddCartProduct': ({ spid }, context) => {
    const supply = supplyOf(context, spid)
    // The attribute names are read from the first variant alone, so the variants of a supply need
    // to share the same keys.
    return {
      product: productView(supply, context.origin),
      sku: supply.variants.map((each) => skuView(supply, each, context.origin)),
      attr: attributesOf(supply.variants[0]).map(({ key, name }) => ({ key, name })),
    }
  },

  'shop/getProductDetail': ({ pid }, context) => {
    const supply = supplyOf(context, pid)
    const product = productView(supply, context.origin)
    const store = storeOf(supply.store)
    const info = `${supply.name}，${supply.material}材质，花店日常与节日备货都合适。${store.remark}`
    // Fields after the spread replace those of the same name in the product view.
    return {
      ...product,
      info,
      sales: supply.sales,
      videourl: supply.id === 14 ? `${context.origin}/videos/wrapping.webm` : '',
      commentcount: comments(context.device).filter((each) => each.product === supply.id).length,
      full_attr_list: [
        { key: 'material', name: '材质', value: supply.material },
        { key: 'classify', name: '类别', value: className(supply.classify) },
        { key: 'area', name: '发货地', value: store.areanames },
      ],
      ninfo: [{ type: 'text', data: info }, ...product.images!.split(';').map((data) => ({ type: 'image', data }))],
    }
  },

  'shop/getProductsByShop': (request, { device, origin }) => {
    const { id, areanames, calcdistance, principal, remark, shopstate } = storeOf(request.shopsellerid)
    // Everything the store sells, whatever the request filters by, so its classes and pictures
    // stay the same while the buyer searches.
    const own = found(device, { q__shopseller_id: id })
    const seller = sellerView(id, origin)
    // The store id follows the spread and so overrides any store named in the request.
    const listed = found(device, { ...request, q__shopseller_id: id }).map((each) => productView(each, origin))
    return {
      ...paged(listed, request),
      classify: distinct(own.map(({ classify }) => classify)).map((each) => ({ id: each, name: className(each) })),
      infodata: {
        ...seller,
        icon: seller.image,
        areanames,
        calcdistance,
        principal,
        remark,
        isCollection: isFavourite(device, 'shopseller', id),
        placeimages: own
          .slice(0, 6)
          .map(({ shape, tone }) => supplyPicture(origin, shape, tone))
          .join(';'),
      },
      shopinfo: { shopstate },
      coupon: storeOffers(device, id),
    }
  },

  'shop/getComment': (request, { device, origin }) =>
    paged(
      comments(device)
        .filter(({ product, store }) => (request.pid ? product === Number(request.pid) : store === Number(request.sid)))
        .map(({ author, name, content, product_star, service_star, at }) => ({
          content,
          product_star,
          service_star,
          created: timeValue(at),
          user: { name, image: avatarOf(origin, author) },
        })),
      request,
    ),
})
