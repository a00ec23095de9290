import { computed, reactive, watch } from 'vue'
import { onShow, usePage } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { askQuietly } from '@/services/api/api'
import { refreshAfterActs } from '@/services/changes/changes'
import { forgetAnswers } from '@/services/changes/questions'
import { $msg } from '@/services/dialogs/dialogs'
import type { PayFields, PayOffer, PayType } from '@/types/pay/pay.api'
import { payFields, restToPay } from './request'

/** `unknown`: money may have left, and nobody can tell yet. */
export type Progress = 'choosing' | 'starting' | 'waiting' | 'unknown' | 'failed'

/** What the sheet shows: what is to be paid, the ways to pay it, and how far it is. */
export function usePayOffer() {
  const actions = usePageActions()
  const page = usePage()
  const { $goto, $query, $send } = actions
  const state = reactive({
    open: false,
    fields: payFields({ money: 0, payfor: '' }),
    offer: undefined as PayOffer | undefined,
    types: [] as PayType[],
    chosen: undefined as PayType | undefined,
    progress: 'choosing' as Progress,
    /** what the user has to know while a payment goes on */
    note: '',
  })
  const rest = computed(() => restToPay(state.fields, state.offer?.money))
  // a note to transfer money stands for the amount with which it came
  watch(rest, () => state.progress === 'waiting' && (state.note = ''), { flush: 'sync' })
  /** unseen: the user has not asked for it, and goes on with what the sheet says if it fails */
  let loadAgain = async () => {}
  /** the user went to where a way to pay is mended, for example to fill the wallet */
  let mending = false

  onShow(() => {
    if (mending) void loadAgain()
    mending = false
  })

  // the wallet may have been filled on the way, or a card added
  refreshAfterActs(['pay/getMoneyPayTypes'], () => state.open && loadAgain())

  function reset(fields: PayFields): void {
    Object.assign(state, { fields, offer: undefined, types: [], chosen: undefined, progress: 'choosing', note: '' })
    forgetAnswers(page, ['pay/getMoneyPayTypes'])
  }

  /** Asks in which ways it can be paid; `typekey` leaves one of them. False when the user has been told why that failed. */
  async function load(isWaiting: () => boolean, typekey?: string): Promise<boolean> {
    const { money, payfor } = state.fields
    function take(offer?: PayOffer): void {
      if (!isWaiting() || !Array.isArray(offer?.types)) return
      Object.assign(state, { offer, types: offer.types.filter((type) => type && (!typekey || type.key === typekey)) })
    }
    loadAgain = async () => take((await askQuietly(actions, 'pay/getMoneyPayTypes', { money, payfor }))?.data)
    const reply = await $send('pay/getMoneyPayTypes', { money, payfor })
    take(reply?.data)
    return !!reply
  }

  /** Says why a type cannot be used now, and leads to where that can be mended. */
  async function explain({ tips = '', url }: PayType): Promise<void> {
    if (!url) await $msg(tips)
    else if (await $query(tips)) {
      mending = true
      void $goto(url)
    }
  }

  return { state, rest, reset, load, loadAgain: () => loadAgain(), explain }
}
