import { ref, watch } from 'vue'
import { emitEvent, onEvent } from '@/runtime/events'
import { usePage } from '@/runtime/pages'
import { shieldTap } from '@/runtime/pages/tap-shield'
import { getStorage, setStorage } from '@/runtime/storage'
import { usePageActions } from '@/services/actions/page-actions'
import { asList } from '@/services/format/list'
import { $parseInt } from '@/services/format/number'
import { $uuidv4 } from '@/services/format/value'
import type { DemandOrder } from '@/types/sourcing/demand'

/**
 * A demand order is born with its first line, in a page above its editor. All pages that work on it have to know it from
 * then on, or the next line would open a second order; and no other page may take it for its own. So they share a key,
 * `draft`, which each hands to the pages that it opens. Answers from page to page are not enough: the user may close
 * several at once, leave while the line is being saved, or load the app anew.
 */
export type OrderId = number | string

interface OrderNews {
  draft: string
  orderId: OrderId
}

const LINE_SAVED = 'demandLineSaved'
const FINISHED = 'chooseFinish'
const STORED_AS = 'demand_drafts'
const MOST_STORED = 20
/** ms by which the phone's clock may be ahead of the server's */
const CLOCKS_DIFFER = 600_000

function storedOrders(): OrderNews[] {
  const stored: unknown = getStorage(STORED_AS)
  return Array.isArray(stored) ? stored : []
}

/** The last save that is under way, by draft. */
const saves = new Map<string, Promise<unknown>>()

export type OrderDraft = ReturnType<typeof useOrderDraft>

/** The order that a page works on: the one `given` by its link, or the one that comes to be. `option` names it in the address. */
export function useOrderDraft(option: 'id' | 'orderId', given: OrderId | null | undefined, inherited?: string) {
  const { $busy, $callapi, $setQuery, $showModal } = usePageActions()
  const draft = usePage().options.draft || inherited || $uuidv4()
  const born = () => storedOrders().find((each) => each?.draft === draft)?.orderId
  const orderId = ref<OrderId | null>(given || born() || null)
  watch(orderId, (id) => $setQuery({ draft, [option]: id ?? undefined }), { immediate: true })

  function listen(name: string, listener: () => unknown): void {
    onEvent<OrderNews>(name, (news) => {
      if (news.draft !== draft) return
      orderId.value ??= news.orderId
      listener()
    })
  }
  listen(LINE_SAVED, () => {})

  function remember(id: OrderId): void {
    orderId.value = id
    setStorage(STORED_AS, [{ draft, orderId: id }, ...storedOrders().filter((each) => each?.draft !== draft)].slice(0, MOST_STORED))
  }

  /** Runs a save after those of the draft's other pages, so that only the first opens an order. */
  function inTurn<T>(save: () => Promise<T>): Promise<T> {
    shieldTap()
    const before = saves.get(draft)
    const turn = $busy(async () => {
      await Promise.allSettled([before])
      // a page that has gone meanwhile has heard nothing
      orderId.value ??= born() ?? null
      return save()
    })
    saves.set(draft, turn)
    return turn.finally(() => saves.get(draft) === turn && saves.delete(draft))
  }

  /** when a send began that was to open the order, and brought none */
  let lostSince = 0

  /**
   * Sends what opens the order where there is none yet. After a send that brought no reply the order may exist, and the
   * next would open a second one like it: so it is looked for among those of its day, and the user is asked.
   */
  async function openOnce<R>(
    day: string | null | undefined,
    send: () => Promise<R>,
    replyOf: (order: DemandOrder) => R | Promise<R>,
  ): Promise<R> {
    const found = !orderId.value && lostSince && (await findLost(day))
    if (found) return replyOf(found)
    lostSince = Date.now()
    const reply = await send()
    if (reply) lostSince = 0
    return reply
  }

  async function findLost(day?: string | null): Promise<DemandOrder | undefined> {
    const reply = await $callapi('trans/getTransferOrderList', { q__date: day ?? '', q__status: '', page: 1, size: 10 })
    const isNew = ({ created }: DemandOrder) => $parseInt(created?.timestamp) * 1000 > lostSince - CLOCKS_DIFFER
    const newest = asList(reply?.data?.items)
      .filter(isNew)
      .sort((a, b) => b.id - a.id)[0]
    if (!newest) return undefined
    const { ordernum, count, quantity } = newest
    const content = `刚才的提交没有收到结果。已有一张新的需求单 ${ordernum}（品类：${count}，数量：${quantity}），它就是刚才提交的吗？`
    let isIt = false
    await $showModal({ title: '温馨提示', content, confirmText: '就是这单', cancelText: '重新提交', onConfirm: () => void (isIt = true) })
    return isIt ? newest : undefined
  }

  return {
    key: draft,
    openOnce,
    orderId,
    remember,
    inTurn,
    tellLineSaved(id: OrderId): void {
      remember(id)
      emitEvent(LINE_SAVED, { draft, orderId: id } satisfies OrderNews)
    },
    /** The user has done with adding lines. */
    tellFinished(): void {
      if (orderId.value) emitEvent(FINISHED, { draft, orderId: orderId.value } satisfies OrderNews)
    },
    /** Lines were added or changed by another page of this draft. */
    onLinesChanged(listener: () => unknown): void {
      for (const name of [LINE_SAVED, FINISHED]) listen(name, listener)
    },
  }
}
