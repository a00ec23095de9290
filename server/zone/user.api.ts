/*
 * Answers the zone agent's requests about customers: the filter choices, the list page by page,
 * and changes to the notes on a customer. All three handlers start from zoneUsers, which refuses
 * anyone who is not a zone agent.
 */
import { handle, paged, Refusal } from '../core/handlers'
import { accountById } from '../core/session'
import { areasOf, fits, userNotes, userworks, zoneUsers } from './users'

const options = (pairs: [value: string, text: string][]) => [
  { value: '', text: '全部' },
  ...pairs.map(([value, text]) => ({ value, text })),
]

/**
 * Each name is a request field that fits reads. A value such as "leave30|leave60" is split there
 * at the bar and matches either habit.
 */
const filters = [
  {
    name: 'vip',
    title: '会员',
    options: options([
      ['1', 'VIP'],
      ['0', '非VIP'],
    ]),
  },
  {
    name: 'habit',
    title: '下单情况',
    options: options([
      ['new', '新客户'],
      ['normal', '正常下单'],
      ['leave30|leave60', '非正常下单'],
      ['leave30', '流失(30)'],
      ['leave60', '流失(60)'],
    ]),
  },
  {
    name: 'work',
    title: '经营方式',
    options: options([...userworks.map(({ id, value }): [string, string] => [String(id), value]), ['none', '未设置']]),
  },
]

handle({
  'zone/getZoneUsersIndex': (_request, context) => ({
    filters,
    areaids: areasOf(zoneUsers(context)),
    userworks: [{ id: 0, value: '未设置' }, ...userworks],
  }),
  'zone/getZoneUsers': ({ keyword = '', ...request }, context) =>
    paged(
      zoneUsers(context).filter((user) => fits(user, { ...request }) && `${user.showname} ${user.phone}`.includes(keyword.trim())),
      request,
    ),
  'zone/saveZoneUser': ({ uid, addservicenote, servicenote, work }, context) => {
    // A function, because it is called again after the notes have changed, so that work_text is
    // looked up afresh.
    const known = () => zoneUsers(context).find(({ id }) => id === Number(uid))
    if (!known()) throw new Refusal('该用户不在您的区域')
    const notes = userNotes(context.device, accountById(context.device, uid)!)
    // An id that is not in userworks, "none" included, clears the field to null.
    if (work !== undefined) notes.work = userworks.find(({ id }) => id === Number(work))?.id ?? null
    // A given servicenote replaces the whole text, even with an empty one; addservicenote is put
    // on a new line below what is there.
    notes.servicenote = servicenote ?? [notes.servicenote, addservicenote].filter(Boolean).join('\n')
    return { ...notes, work_text: known()!.work_text }
  },
})
