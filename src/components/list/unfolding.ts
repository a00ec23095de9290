import { computed, reactive, toRaw, watch } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import { callQuietly, type CallApi } from '@/services/api/api'
import { renewalOf } from '@/services/loaders'

interface Unfolding {
  isOpen: boolean
  details: unknown
  /** there are no details, for they could not be had */
  failed: boolean
  /** the renewal of the row for which the details were asked; nothing after a failure */
  asOf?: number
}

/** What is unfolded belongs to the row, whichever card draws it. */
const unfoldings = new WeakMap<object, Unfolding>()

function unfoldingOf(row: object): Unfolding {
  const known = unfoldings.get(toRaw(row)) ?? reactive({ isOpen: false, details: undefined, failed: false })
  unfoldings.set(toRaw(row), known)
  return known
}

/**
 * What a row shows when it is unfolded, asked for when it is first wanted, and again when its list has been loaded again.
 * Details that stand outlast a call that fails. `ask` is handed the way to call the server: what is renewed unseen fails
 * unseen.
 */
export function useUnfolding<D>(row: () => object, ask: (call: CallApi<[]>) => Promise<D | undefined>) {
  const actions = usePageActions()
  const state = computed(() => unfoldingOf(row()))

  async function loadBy(call: CallApi<[]>): Promise<void> {
    const mine = state.value
    const asOf = (mine.asOf = renewalOf(row()))
    const answer = await ask(call)
    // a newer question is on its way
    if (mine.asOf !== asOf) return
    if (!answer) mine.asOf = undefined
    mine.details = answer ?? mine.details
    mine.failed = !mine.details
  }

  const load = () => loadBy(actions.$callapi)
  const isDue = () => state.value.isOpen && state.value.asOf !== renewalOf(row())

  async function toggle(): Promise<void> {
    state.value.isOpen = !state.value.isOpen
    if (isDue()) await actions.$busy(load)
  }

  watch(
    () => [state.value, renewalOf(row())],
    () => void (isDue() && loadBy(callQuietly(actions))),
    { immediate: true },
  )

  return reactive({
    isOpen: computed(() => state.value.isOpen),
    details: computed(() => state.value.details as D | undefined),
    failed: computed(() => state.value.failed),
    load,
    toggle,
  })
}
