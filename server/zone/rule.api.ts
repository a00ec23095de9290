/*
 * Lets a zone agent list, read, save and delete the rules of the zone. Every call reaches the
 * stored rules through one accessor that looks up the agent first, and changes them in place.
 * Saving and deleting therefore rely on zoneRules returning the same array each time. Rules go out
 * as views with texts for status, type, manager and areas.
 */
import { areaPath } from '../../src/services/format/area-path'
import { FREE_SHIPPING } from '../../src/types/zone/office.api'
import { RULE_STATUS, type ZoneRule } from '../../src/types/zone/rule.api'
import { handle, paged, Refusal, type Context } from '../core/handlers'
import { findAccount } from '../core/session'
import { regions } from '../places/regions'
import { typeText, zoneRules, type StoredRule } from './rules'
import { zoneAgent } from './zone-orders'

const STATUS_TEXTS: Record<number, string> = { [RULE_STATUS.on]: '已启用', [RULE_STATUS.off]: '未启用', [RULE_STATUS.inReview]: '待审核' }

/**
 * The result of zoneAgent is dropped; it is called first so that, if it throws, no rule is read or
 * changed.
 */
const rulesOf = (context: Context) => (zoneAgent(context), zoneRules(context.device))

function ruleOf(context: Context, id: unknown): StoredRule {
  const rule = rulesOf(context).find((each) => each.id === Number(id))
  if (!rule) throw new Refusal('规则不存在')
  return rule
}

function viewOf({ device }: Context, rule: StoredRule): ZoneRule {
  // A phone without an account gives a null user.
  const manager = findAccount(device, rule.uphone)
  return {
    ...rule,
    editable: true,
    status_text: STATUS_TEXTS[rule.status]!,
    bigtype_text: typeText(rule.bigtype),
    user: manager ? { showname: manager.user.name ?? '' } : null,
    areas_text: rule.areas.map((id) => areaPath(id, regions).at(-1)?.name).join(','),
  }
}

handle({
  'zone/getZoneRules': ({ status, ...request }, context) => {
    const rules = rulesOf(context).filter((rule) => !status || rule.status === Number(status))
    return {
      ...paged(
        rules.map((rule) => viewOf(context, rule)),
        request,
      ),
      editable: true,
    }
  },
  'zone/getZoneRule': ({ zrid }, context) => viewOf(context, ruleOf(context, zrid)),
  'zone/saveZoneRule': ({ id, name = '', uphone = '', crate, areas, transfree, enable, minweight, shortfee, data }, context) => {
    const rules = rulesOf(context)
    // An id that is given must exist, or ruleOf refuses; without one a new rule is made.
    const known = id ? ruleOf(context, id) : undefined
    // Empty or non-numeric parts become 0 or NaN and are filtered out, so "510104,,x" leaves one
    // area.
    const ids = String(areas).split(',').map(Number).filter(Boolean)
    if (!name.trim()) throw new Refusal('请填写规则名称')
    // The negated range also refuses NaN, which fails both comparisons.
    if (!(Number(crate) >= 0 && Number(crate) <= 100)) throw new Refusal('分佣比例应在 0 到 100 之间')
    if (!ids.length) throw new Refusal('请选择适用区域')
    // what is switched on for the first time has to be reviewed
    const whenEnabled = known?.status === RULE_STATUS.on ? RULE_STATUS.on : RULE_STATUS.inReview
    // New ids start at 5 even when the list is empty, clear of the starting rules 1 to 4; with a
    // highest id of 7 the next is 8.
    const rule: StoredRule = {
      id: known?.id ?? Math.max(4, ...rules.map((each) => each.id)) + 1,
      name,
      uphone,
      areas: ids,
      data,
      status: enable ? whenEnabled : RULE_STATUS.off,

      bigtype: transfree ? FREE_SHIPPING : 0,
      crate: Number(crate),
      minweight: Number(minweight) || 0,
      shortfee: Number(shortfee) || 0,
    }
    // An edited rule keeps its object and its place in the list; a new one goes to the top.
    if (known) Object.assign(known, rule)
    else rules.unshift(rule)
    return { ...viewOf(context, rule), tips: rule.status === RULE_STATUS.inReview ? '已提交，平台审核通过后生效' : undefined }
  },
  'zone/deleteZoneRule': ({ zrid }, context) => {
    // ruleOf throws for an unknown id before the splice, so `indexOf` finds the rule and never
    // gives -1.
    const [rules, rule] = [rulesOf(context), ruleOf(context, zrid)]
    rules.splice(rules.indexOf(rule), 1)
    return { id: rule.id }
  },
})
