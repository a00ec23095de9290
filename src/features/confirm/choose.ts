import { followAddresses } from '@/features/places/address-changes'
import { pageLink } from '@/runtime/pages'
import type { PageActions } from '@/services/actions/page-actions'
import { $msg } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { $monitor } from '@/services/monitor'
import type { ConfirmData } from '@/types/confirm/confirm'
import type { LogisticsRule, SpecialNeedsChoice } from '@/types/confirm/delivery'
import type { ReceivingAddress } from '@/types/places/address'

const SHOWN = ['id', 'receiver', 'telphone', 'areanames', 'address'] as const
const isSame = (a: ReceivingAddress, b?: ReceivingAddress | null) =>
  SHOWN.every((field) => String(a[field] ?? '') === String(b?.[field] ?? ''))

/**
 * The address that an order is to be priced for: a chosen one comes whole, only by its id when it has been edited, and
 * without one when the present one is gone. Nothing when all stays as it is.
 */
export async function chooseAddress(
  actions: PageActions,
  current?: ReceivingAddress | null,
): Promise<{ id?: number; chosen?: ReceivingAddress } | undefined> {
  void $monitor({ content: '更改地址' })
  const changesSince = followAddresses(actions)
  const chosen = await actions.$selectData<ReceivingAddress>(
    pageLink('/pages/me/address/list', { title: '选择收货地址', select: current?.id ?? '' }),
  )
  const changes = await changesSince()
  const lastOf = (address?: ReceivingAddress | null) => changes.filter(({ id }) => !address || Number(id) === Number(address.id)).at(-1)
  if (chosen && !lastOf(chosen) && isSame(chosen, current)) return
  if (chosen) return { id: chosen.id, ...(!lastOf(chosen) && { chosen }) }
  const change = lastOf(current)
  return change && { id: change.deleted ? undefined : current?.id }
}

/** The same for a page that holds the whole address: null when the present one is gone, or could not be read again. */
export async function chooseWholeAddress(
  actions: PageActions,
  current?: ReceivingAddress | null,
): Promise<ReceivingAddress | null | undefined> {
  const next = await chooseAddress(actions, current)
  if (!next || next.chosen) return next?.chosen
  const aid = next.id
  return aid ? ((await actions.$busy(() => actions.$callapi('user/getAddress', { aid })))?.data ?? null) : null
}

export async function chooseLogistics(
  { $selectData }: PageActions,
  { rulecachekey, forceid }: Pick<ConfirmData, 'rulecachekey' | 'forceid'>,
  rule: LogisticsRule | null,
  addrid?: number,
): Promise<LogisticsRule | null | undefined> {
  if (forceid) {
    await $msg('拼单点负责人已选择该物流方式，如有疑问，请咨询客服或拼单点负责人。')
    return
  }
  const query = { rulecachekey: rulecachekey ?? '', rule: rule ? JSON.stringify(rule) : '', addrid: addrid ?? '' }
  return $selectData<LogisticsRule>(pageLink('/pages/utils/choose-logistics', query))
}

interface MarkedNeeds {
  needs: SpecialNeedsChoice
  productremark: string
  logistpackremark: string
  returntype: string
}

/** Lets the buyer mark special needs; the changes that they make to the order. */
export async function chooseNeeds({ $selectData }: PageActions, needs: SpecialNeedsChoice): Promise<Partial<MarkedNeeds>> {
  const answer = await $selectData<SpecialNeedsChoice>(pageLink('/pages/utils/choose-need', { selected: JSON.stringify(needs) }))
  return answer ? markedNeeds(answer, needs) : {}
}

/** A group that the buyer has not touched leaves its remark as it was. */
export function markedNeeds(answer: SpecialNeedsChoice, before: SpecialNeedsChoice = {}): Partial<MarkedNeeds> {
  const { hcmk, wlmk, returntype } = answer
  const count = asList(hcmk).length + asList(wlmk).length + (returntype ? 1 : 0)
  return {
    needs: { ...answer, count },
    ...(hcmk && { productremark: asList(hcmk).join(',') }),
    ...(wlmk && { logistpackremark: asList(wlmk).join(',') }),
    ...((returntype || before.returntype) && { returntype: returntype ?? '' }),
  }
}
