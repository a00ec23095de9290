import type { Ref } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import type { SendOptions } from '@/services/api/send'
import { asList } from '@/services/format/list'
import { $parseInt } from '@/services/format/number'
import type { DemandItem, DemandOrder } from '@/types/sourcing/demand'
import { contentsOfItem } from './line-contents'
import { isOfOtherDraft, storedDraft, storeDraft, type OrderId, type SentLine, type Unanswered } from './stored-drafts'

/** ms by which the phone's clock may be ahead of the server's */
const CLOCKS_DIFFER = 600_000

/** For each line that is to be sent, the one that stands for it already. */
type Standing = (DemandItem | undefined)[]

const isTryOf = (line: SentLine) => (earlier: SentLine) => earlier.key === line.key || earlier.contents === line.contents

/**
 * Saves what opens an order or adds lines to it. After a save without an answer the next one like it would do it twice: so
 * the order is looked at first, and what that save has brought is changed in place of being added again. It is told by
 * its contents; a line that was known before is never taken for it.
 */
export function useSaveOnce(draft: string, orderId: Ref<OrderId | null>, remember: (id: OrderId) => void) {
  const { $callapi } = usePageActions()

  const load = async (o_id: OrderId) => (await $callapi('trans/getTransferOrder', { o_id }))?.data

  /** The order that was opened: a new one with nothing else in it. Null for none, undefined where the server does not tell. */
  async function findOrder({ day, since, lines }: Unanswered): Promise<DemandOrder | null | undefined> {
    const listed = (await $callapi('trans/getTransferOrderList', { q__date: day, q__status: '', page: 1, size: 10 }))?.data
    if (!listed) return undefined
    const newest = asList(listed.items)
      .filter(({ id, created }) => $parseInt(created?.timestamp) * 1000 > since - CLOCKS_DIFFER && !isOfOtherDraft(draft, id))
      .sort((a, b) => b.id - a.id)[0]
    const order = newest ? await load(newest.id) : null
    const sent = lines.map(({ contents }) => contents)
    return order && !asList(order.items).every((item) => sent.includes(contentsOfItem(item))) ? null : order
  }

  function isUnknown(): (item: DemandItem) => boolean {
    const known = [...(storedDraft(draft)?.known ?? [])]
    return (item) => {
      const at = known.indexOf(contentsOfItem(item))
      if (at >= 0) known.splice(at, 1)
      return at < 0
    }
  }

  /** Undefined where the server does not tell; the user has been told then. */
  async function find(unanswered: Unanswered, lines: SentLine[]): Promise<Standing | undefined> {
    if (orderId.value && !lines.some((line) => unanswered.lines.some(isTryOf(line)))) return []
    const order = orderId.value ? await load(orderId.value) : await findOrder(unanswered)
    if (!order) return order === null ? [] : undefined
    if (!orderId.value) remember(order.id)
    const items = asList(order.items).sort((a, b) => a.id - b.id)
    const added = items.filter(isUnknown())
    return lines.map((line) => {
      const tries = unanswered.lines.filter(isTryOf(line)).map(({ contents }) => contents)
      if (line.id) return tries.length ? items.find(({ id }) => id === Number(line.id)) : undefined
      const at = added.findIndex((item) => tries.includes(contentsOfItem(item)))
      return at < 0 ? undefined : added.splice(at, 1)[0]
    })
  }

  return async function saveOnce<R>(
    day: string | null | undefined,
    lines: SentLine[],
    save: (options: SendOptions, standing: Standing) => Promise<R>,
  ): Promise<R | undefined> {
    const earlier = storedDraft(draft)?.unanswered
    const standing = earlier ? await find(earlier, lines) : []
    if (!standing) return undefined
    const unanswered = { since: Date.now(), day: day ?? '', ...earlier, lines: [...(earlier?.lines ?? []), ...lines] }
    // noted before it is sent: the app may be loaded anew before the answer comes
    storeDraft(draft, { unanswered })
    const saved = await save({ onRefused: () => storeDraft(draft, { unanswered: earlier }) }, standing)
    if (!saved) return saved
    const rest = unanswered.lines.filter((each) => !lines.some((line) => isTryOf(line)(each)))
    storeDraft(draft, {
      known: [...(storedDraft(draft)?.known ?? []), ...lines.map(({ contents }) => contents)],
      unanswered: rest.length ? { ...unanswered, lines: rest } : undefined,
    })
    return saved
  }
}
