import type { Ref } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import type { SendOptions } from '@/services/api/send'
import { asList } from '@/services/format/list'
import { $parseInt } from '@/services/format/number'
import type { DemandItem, DemandOrder } from '@/types/sourcing/demand'
import { isOfOtherDraft, storedDraft, storeDraft, type OrderId, type SentLine, type Unanswered } from './stored-drafts'

/** ms by which the phone's clock may be ahead of the server's */
const CLOCKS_DIFFER = 600_000
const NO_ANSWER = '刚才的提交没有收到结果'

interface Found {
  /** for each line that is to be sent, the one that stands for it already */
  lines: (DemandItem | undefined)[]
  /** what may have been done besides */
  rest?: Unanswered
}

/**
 * Saves what opens an order or adds lines to it. After a save without an answer the next one like it would do it twice:
 * so the order and its lines are looked at first, and the user is asked where that does not tell. After a refusal
 * nothing has been done, and nothing is asked.
 */
export function useSaveOnce(draft: string, orderId: Ref<OrderId | null>, remember: (id: OrderId) => void) {
  const { $callapi, $showModal } = usePageActions()

  /** Undefined after a step back, and when the page has gone. */
  async function ask(content: string, cancelText: string, confirmText: string): Promise<boolean | undefined> {
    let answer: boolean | undefined
    const buttons = { cancelText, confirmText, onCancel: () => void (answer = false), onConfirm: () => void (answer = true) }
    await $showModal({ title: '温馨提示', content: `${NO_ANSWER}${content}`, ...buttons })
    return answer
  }

  const sendsUnseen = () => ask('，可能已经成功，现在也无法核对。仍要重新提交吗？', '先不提交', '重新提交')

  /** The order that the save has opened; null for none, undefined where the user has left it open. */
  async function findOrder({ day, since }: Unanswered): Promise<DemandOrder | null | undefined> {
    const listed = (await $callapi('trans/getTransferOrderList', { q__date: day, q__status: '', page: 1, size: 10 }))?.data
    if (!listed) return (await sendsUnseen()) ? null : undefined
    const newest = asList(listed.items)
      .filter(({ id, created }) => $parseInt(created?.timestamp) * 1000 > since - CLOCKS_DIFFER && !isOfOtherDraft(draft, id))
      .sort((a, b) => b.id - a.id)[0]
    if (!newest) return null
    const { ordernum, count, quantity } = newest
    const isIt = await ask(
      `。已有一张新的需求单 ${ordernum}（品类：${count}，数量：${quantity}），它就是刚才提交的吗？`,
      '重新提交',
      '就是这单',
    )
    return isIt ? newest : isIt === false ? null : undefined
  }

  /** The lines of the order that those stand for; none unless all are there, undefined where the user has left it open. */
  async function findLines(sent: SentLine[], isTheirOrder: boolean): Promise<DemandItem[] | undefined> {
    const order = (await $callapi('trans/getTransferOrder', { o_id: orderId.value! }))?.data
    if (!order) return (await sendsUnseen()) ? [] : undefined
    const newestFirst = asList(order.items).sort((a, b) => b.id - a.id)
    const found = sent.flatMap((line) => {
      const at = newestFirst.findIndex((item) => isSame(line, item))
      return at < 0 ? [] : newestFirst.splice(at, 1)
    })
    if (found.length < sent.length) return []
    if (isTheirOrder || sent.every(({ id }) => id)) return found
    const texts = found.map(({ name, quantity }) => `${name} ${quantity}`).join('、')
    const isIt = await ask(`。需求单里已有：${texts}，就是刚才提交的吗？`, '重新提交', '就是刚才的')
    return isIt ? found : isIt === false ? [] : undefined
  }

  async function find(unanswered: Unanswered, lines: SentLine[]): Promise<Found | undefined> {
    const isNew = !orderId.value
    if (isNew) {
      const order = await findOrder(unanswered)
      if (order === undefined) return undefined
      if (!order) return { lines: [] }
      remember(order.id)
    }
    const again = unanswered.lines.filter(({ key }) => lines.some((line) => line.key === key))
    const rest = { ...unanswered, lines: unanswered.lines.filter((line) => !again.includes(line)) }
    if (!again.length) return { lines: [], rest }
    const found = await findLines(again, isNew)
    return found && { lines: lines.map(({ key }) => found[again.findIndex((line) => line.key === key)]), rest }
  }

  return async function saveOnce<R>(
    day: string | null | undefined,
    lines: SentLine[],
    save: (options: SendOptions, standing: Found['lines']) => Promise<R>,
  ): Promise<R | undefined> {
    const earlier = storedDraft(draft)?.unanswered
    const found: Found | undefined = earlier ? await find(earlier, lines) : { lines: [] }
    if (!found) return undefined
    const { rest } = found
    const settle = () => storeDraft(draft, { unanswered: rest })
    // noted before it is sent: the app may be loaded anew before the answer comes
    storeDraft(draft, {
      unanswered: { since: rest?.since ?? Date.now(), day: rest?.day ?? day ?? '', lines: [...(rest?.lines ?? []), ...lines] },
    })
    const saved = await save({ onRefused: settle }, found.lines)
    if (saved) settle()
    return saved
  }
}

const isSame = ({ id, pproduct_id, quantity }: SentLine, item: DemandItem): boolean =>
  id ? Number(id) === item.id : Number(pproduct_id) === item.product?.pproduct?.id && quantity === $parseInt(item.quantity)
