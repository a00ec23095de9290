/*
 * Keeps the support tickets of each user on a device and answers the calls that open, list, show,
 * continue and rate them. No timer runs for the staff's reply: it is added when tickets are read
 * after the waiting time has passed. A user's message starts the wait, the reply ends it and sets
 * a result, and only a ticket with a result can be rated.
 */
import { $formatStamp } from '../../src/services/format/time'
import type { ThreadEntry, WorkOrder, WorkOrderClass, WorkOrderMessage } from '../../src/types/workorders/workorder.api'
import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { userSlice } from '../core/devices'
import { DAY, Refusal, handle, paged, signedIn, timeValue, type Context } from '../core/handlers'

interface Ticket extends WorkOrder {
  opened: number
  /** when the user wrote last, until the staff have answered that */
  waitsSince?: number
}

const FEEDBACK = 1
const classes: WorkOrderClass[] = [
  { id: FEEDBACK, name: '反馈建议' },
  { id: 2, name: '订单问题' },
  { id: 3, name: '物流配送' },
  { id: 4, name: '账户与资金' },
  { id: 14, name: '商品投诉' },
]

/** The staff of the stand-in server answer everything, after this many ms. */
const ANSWER_TIME = 20_000
const STAFF = { id: 6, name: '小蔡' }
/**
 * One counter serves all devices and users, so ticket ids do not repeat between them while the
 * process runs.
 */
let lastId = 3100

const entry = ({ id, name }: typeof STAFF, { text, images = '' }: WorkOrderMessage, at: number): ThreadEntry => ({
  id,
  name,
  text,
  images,
  time: $formatStamp(Math.floor(at / 1000)),
})

function write(ticket: Ticket, { id, user }: Account, message: WorkOrderMessage, at = now()): Ticket {
  // Checked before anything is pushed, so a blank message leaves the ticket as it was.
  if (!message.text?.trim()) throw new Refusal('请填写问题描述')
  ticket.detail.push(entry({ id, name: user.name ?? '' }, message, at))
  return Object.assign(ticket, { waitsSince: at })
}

function open(account: Account, classId: unknown, message: WorkOrderMessage, title?: string, opened = now()): Ticket {
  const nworkclassify = classes.find(({ id }) => id === Number(classId))
  if (!nworkclassify) throw new Refusal('请选择工单分类')
  // An empty title falls back to the message text. The first message is written before the ticket
  // is returned, so `detail` has at least one entry from then on.
  return write({ id: ++lastId, title: title || message.text, nworkclassify, detail: [], opened }, account, message, opened)
}

function answerIfDue(ticket: Ticket): Ticket {
  if (!ticket.waitsSince || ticket.waitsSince + ANSWER_TIME > now()) return ticket
  const text = '您好，您反映的情况我们已核实，并已转交相关同事跟进。给您带来不便，非常抱歉！'
  // The reply is dated when it fell due, not when it was noticed: a message of 12:00:00 first read
  // at 15:00 is answered at 12:00:20.
  ticket.detail.push(entry(STAFF, { text, images: '' }, ticket.waitsSince + ANSWER_TIME))
  // Clearing `waitsSince` keeps the next reading from adding a second reply.
  return Object.assign(ticket, { waitsSince: undefined, resulttext: '已核实并处理完毕，感谢您的反馈。' })
}

const tickets = userSlice((account, { origin }): Ticket[] => {
  if (!account.hasPast) return []
  const images = ['rose-red', 'rose-white'].map((name) => `${origin}/pictures/${name}.webp`).join(';')
  // Opened before the newer ticket so that it gets the lower id, though it stands second in a list
  // that runs newest first.
  const rated = open(account, 4, { text: '上周的退款什么时候能到余额？', images: '' }, '', now() - 9 * DAY)
  return [
    open(account, 3, { text: '昨天的货比平时晚到了三个小时，外箱有压痕，两扎卡罗拉花头受损。', images }, '', now() - 1.2 * DAY),
    { ...rated, pleasedstatus: 10, pleasedtext: '处理得很快' },
  ]
})

/**
 * `map` makes a new array around the same tickets: replies stick, but a new ticket has to be added
 * to the list from `tickets` itself.
 */
const mine = (context: Context): Ticket[] => tickets(context.device, signedIn(context)).map(answerIfDue)

function ticketOf(context: Context, id: unknown): Ticket {
  const ticket = mine(context).find((each) => each.id === Number(id))
  if (!ticket) throw new Refusal('工单不存在')
  return ticket
}

handle({
  'user/getWorkorderClassify': () => classes,
  'user/addWorkOrder': (request, context) => {
    // a visitor's opinion is welcome too, but has no list to stand in
    if (!context.device.account && Number(request.nworkclassifyid) === FEEDBACK) return { id: ++lastId }
    const account = signedIn(context)
    const ticket = open(account, request.nworkclassifyid, request, request.title)
    tickets(context.device, account).unshift(ticket)
    return { id: ticket.id }
  },
  'user/getWorkorderList': (request, context) => {
    // Finished means rated by the user; any other status that is not empty selects the tickets
    // without a rating.
    const wanted = mine(context).filter(({ pleasedstatus }) => !request.status || !!pleasedstatus === (request.status === 'finished'))
    const items = wanted.map(({ id, title, nworkclassify, detail, opened, waitsSince }) => ({
      id,
      title,
      nworkclassify,
      is_answer: !waitsSince,
      created: timeValue(opened),
      firstimg: detail[0]!.images.split(';')[0],
    }))
    return paged(items, request)
  },
  'user/getWorkorderDetail': ({ id }, context) => ticketOf(context, id),
  'user/changeWorkOrder': (request, context) => {
    // Fetching the ticket also adds a reply that has fallen due, so the result checked below is up
    // to date.
    const ticket = ticketOf(context, request.wid)
    if (ticket.pleasedstatus) throw new Refusal('工单已评价，不能再修改')
    if (!request.finish) write(ticket, signedIn(context), request)
    else if (!ticket.resulttext) throw new Refusal('工单还在处理中')
    else Object.assign(ticket, { pleasedstatus: request.pleasedstatus, pleasedtext: request.pleasedtext })
    return {}
  },
})
