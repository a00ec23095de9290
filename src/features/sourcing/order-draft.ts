import { ref, watch } from 'vue'
import { emitEvent, onEvent } from '@/runtime/events'
import { usePage } from '@/runtime/pages'
import { shieldTap } from '@/runtime/pages/tap-shield'
import { usePageActions } from '@/services/actions/page-actions'
import { asList } from '@/services/format/list'
import { $uuidv4 } from '@/services/format/value'
import type { DemandOrder } from '@/types/sourcing/demand'
import { contentsOfItem } from './line-contents'
import { useSaveOnce } from './save-once'
import { storedDraft, storeDraft, type OrderId } from './stored-drafts'

/**
 * A demand order is born with its first line, in a page above its editor. All pages that work on it have to know it from
 * then on, or the next line would open a second order; and no other page may take it for its own. So they share a key,
 * `draft`, which each hands to the pages that it opens. Answers from page to page are not enough: the user may close
 * several at once, leave while the line is being saved, or load the app anew.
 */
interface OrderNews {
  draft: string
  orderId: OrderId
}

const LINE_SAVED = 'demandLineSaved'
const FINISHED = 'chooseFinish'

/** The last save that is under way, by draft. */
const saves = new Map<string, Promise<unknown>>()

export type OrderDraft = ReturnType<typeof useOrderDraft>

/** The order that a page works on: the one `given` by its link, or the one that comes to be. `option` names it in the address. */
export function useOrderDraft(option: 'id' | 'orderId', given: OrderId | null | undefined, inherited?: string) {
  const { $busy, $setQuery } = usePageActions()
  const draft = usePage().options.draft || inherited || $uuidv4()
  const born = () => storedDraft(draft)?.orderId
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
    storeDraft(draft, { orderId: id })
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

  return {
    key: draft,
    saveOnce: useSaveOnce(draft, orderId, remember),
    orderId,
    remember,
    /** These are the order's lines now, and the user sees them. */
    noteLines: ({ items }: DemandOrder) => storeDraft(draft, { known: asList(items).map(contentsOfItem) }),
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
