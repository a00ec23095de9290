/*
 * Shows an origin supplier goods at a price raised by its own storage-fee rules, and lets it edit
 * both the listing and the rules. The state is one list of rules and one of listed goods, tied
 * together by ruleid. A rule keeps its intervals as text: intervalText writes that text and
 * withFee reads it, so the two must stay in step. The handlers reach the state through originOf,
 * directly or by way of ruleOf and change.
 */
import { addMoney, multiplyMoney } from '../../src/services/format/money'
import type { Product } from '../../src/types/product/product'
import {
  RULE_STATUS,
  type OriginChange,
  type OriginFilter,
  type OriginProduct,
  type PriceInterval,
  type PriceRule,
} from '../../src/types/supplier/origin.api'
import { userSlice } from '../core/devices'
import { handle, paged, Refusal, signedIn, type Context } from '../core/handlers'
import { dictionary } from '../product/catalogue/dictionary'
import { classifies } from '../product/catalogue/varieties'
import { firstGoodsNow } from '../product/products'
import { callingSupplier, sellerView } from './goods'

/** What an origin supplier manages: other sellers' goods, and its rules for their storage fees. The first rules are the categories'. */
const origins = userSlice((_account, device) => {
  // A category's rule takes the category's own id, which is why a product's classifyid can serve
  // as its first ruleid below. With this text a price of 9.5 becomes 10.5, 10 becomes 12, 50
  // becomes 54, and 999 or more stays as it is.
  const rules: PriceRule[] = [
    ...classifies.map(({ id, name }) => ({
      id,
      name: `${name}默认规则`,
      rules_text: '0~10:1,10~30:2,30~999:8%',
      status: 0,
      classify_id: id,
    })),
    { id: 101, name: '节日加价', rules_text: '0~20:3,20~999:15%', status: 0 },
    { id: 102, name: '淡季让利', rules_text: '0~999:0.5', status: RULE_STATUS.locked },
  ]
  const listed = firstGoodsNow(device)
    .filter(({ id }) => id % 3 === 0)
    .map((product, at) => ({ product, shown: at % 5 !== 3, onHome: at % 6 === 0, ruleid: product.classifyid }))
  return { rules, listed }
})

function originOf(context: Context) {
  callingSupplier(context)
  return origins(context.device, signedIn(context))
}

function ruleOf(context: Context, id: unknown): PriceRule {
  const rule = originOf(context).rules.find((each) => each.id === Number(id))
  if (!rule) throw new Refusal('规则不存在')
  return rule
}

const isClosed = ({ supplier }: Product) => !!supplier?.hours
/**
 * No ids means no restriction. Both sides are compared as text, so 12 is found in "3,12" and 1 is
 * not.
 */
const among = (ids: unknown, id: unknown) => !ids || String(ids).split(',').includes(String(id))

/** A price with the storage fee that a rule adds to it: "0~10:1,10~30:8%" names an amount or a share for each interval. */
function withFee(price: number, rule?: PriceRule): number {
  // Intervals are half open: with 0~10 and 10~30 a price of exactly 10 falls in the second. The
  // first match wins where intervals overlap. A percent sign makes the fee a share of the price:
  // 8% of 50 is 50 * 8 * 0.01 = 4.
  for (const [, min, max, fee, share] of (rule?.rules_text ?? '').matchAll(/([\d.]+)~([\d.]+):([\d.]+)(%?)/g))
    if (price >= Number(min) && price < Number(max)) return addMoney(price, share ? multiplyMoney(price, fee!, 0.01) : fee!)
  return price
}

/**
 * The price passed in already holds the storage fee, so the bounds apply to what the supplier
 * sees; the vipproduct test uses the product's bare price. An empty or zero maxPrice sets no upper
 * limit.
 */
function fits({ product, price, ruleid }: { product: Product; price: number; ruleid: unknown }, filter: OriginFilter): boolean {
  return (
    product.name.includes(filter.keyword ?? '') &&
    among(filter.q__classify_id__in, product.classifyid) &&
    among(filter.originproduct__addpriceexp_id__in, ruleid) &&
    among(filter.attribute__color_id__in, product.attribute?.color?.id) &&
    price >= Number(filter.minPrice || 0) &&
    price <= Number(filter.maxPrice || Infinity) &&
    (!filter.productstock || product.stock > 0) &&
    (!filter.suppliertrading || !isClosed(product)) &&
    (!filter.vipproduct || product.price < product.nprice)
  )
}

function change(context: Context, ids: unknown, { oristatus, brands, ruleid }: OriginChange) {
  // Missing ids are ruled out first because among takes them as a match, which would change the
  // whole list.
  const entries = originOf(context).listed.filter(({ product }) => !!ids && among(ids, product.id))
  if (!entries.length) throw new Refusal('商品不存在')
  // Checked before the loop, so an unknown or locked rule leaves the entries untouched.
  if (ruleid && ruleOf(context, ruleid).status === RULE_STATUS.locked) throw new Refusal('规则已锁定，不能应用')
  for (const entry of entries) {
    if (oristatus) entry.shown = oristatus === 'show'
    if (brands) entry.onHome = brands === 'add'
    if (ruleid) entry.ruleid = Number(ruleid)
  }
  return { count: entries.length }
}

function intervalText({ min, max, exp }: PriceInterval): string {
  // Written as a negation so that NaN, which fails these comparisons, is refused along with
  // reversed and empty intervals.
  if (!(Number(min) >= 0 && Number(min) < Number(max))) throw new Refusal(`价格区间${min}~${max}不正确`)
  if (!/^\d+(\.\d+)?%?$/.test(exp)) throw new Refusal(`仓储费${exp}不正确`)
  return `${Number(min)}~${Number(max)}:${exp}`
}

handle({
  'orig/getOriginProducts': (request, context) => {
    if (request.orisupid && Number(request.orisupid) !== callingSupplier(context).id) throw new Refusal('无权管理该产地的商品')
    const { listed, rules } = originOf(context)
    const all = listed
      .map((entry) => {
        const rule = rules.find(({ id }) => id === entry.ruleid)
        return { ...entry, rule, price: withFee(entry.product.price, rule) }
      })
      .filter((entry) => fits(entry, request))
      .map(({ product, price, shown, onHome, rule }): OriginProduct => ({
        ...sellerView(context.device, product),
        price,
        suppliertradeable: isClosed(product),
        oristatus: shown ? 10 : 0,
        oribrands: onHome,
        rulename: rule?.name,
      }))
    // Split before the tab is chosen, so the three counts are the same whether show, hide or all
    // is asked for.
    const [show, hide] = [all.filter(({ oristatus }) => oristatus), all.filter(({ oristatus }) => !oristatus)]
    return {
      ...paged(request.oristatus === 'show' ? show : request.oristatus === 'hide' ? hide : all, request),
      allcount: all.length,
      showcount: show.length,
      hidecount: hide.length,
      classfiy: classifies,
    }
  },
  'orig/getProductsDataDic': (_request, context) => ({
    origquery: originOf(context).rules.map(({ id, name }) => ({ id, value: name })),
    ...dictionary(['color']),
  }),
  'orig/saveOriginProduct': (request, context) => change(context, request.pid, request),
  'orig/saveOriginProducts': (request, context) => change(context, request.pids, request),
  'orig/getOriginPriceRules': (request, context) =>
    paged(
      originOf(context).rules.filter(
        ({ name, classify_id }) => !classify_id === (request.tag === 'diy') && name.includes(request.keyword ?? ''),
      ),
      request,
    ),
  'orig/getOriginPriceRule': ({ aid }, context) => ruleOf(context, aid),
  'orig/saveOriginPriceRule': ({ ruleid, status, name, rules: intervals }, context) => {
    // A request with a status changes nothing else; a value other than locked is stored as 0.
    if (status !== undefined)
      return Object.assign(ruleOf(context, ruleid), { status: Number(status) === RULE_STATUS.locked ? RULE_STATUS.locked : 0 })
    if (!name || !intervals?.length) throw new Refusal('规则不完整')
    const rules_text = intervals.map(intervalText).join(',')
    if (ruleid) {
      const rule = ruleOf(context, ruleid)
      // A category's rule keeps its name: the last argument is then false, which Object.assign
      // ignores.
      return Object.assign(rule, { rules_text }, !rule.classify_id && { name })
    }
    const { rules } = originOf(context)
    // Ids go on from the last rule, so the first one added after 102 is 103.
    rules.push({ id: rules.at(-1)!.id + 1, name, rules_text, status: 0 })
    return rules.at(-1)
  },
})
