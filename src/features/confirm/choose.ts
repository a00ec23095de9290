import { pageLink } from '@/runtime/pages'
import { $msg } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { $selectData } from '@/services/navigation/select'
import type { ConfirmData } from '@/types/confirm/confirm'
import type { LogisticsRule, SpecialNeedsChoice } from '@/types/confirm/delivery'
import type { ReceivingAddress } from '@/types/places/address'

/** What a buyer chooses on other pages while an order is confirmed. Nothing comes back without a choice. */
export const chooseAddress = (current: ReceivingAddress | null | undefined) =>
  $selectData<ReceivingAddress>(pageLink('/pages/me/address/list', { title: '选择收货地址', select: current?.id ?? '' }))

export async function chooseLogistics(
  { rulecachekey, forceid }: ConfirmData,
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
export async function chooseNeeds(needs: SpecialNeedsChoice): Promise<Partial<MarkedNeeds>> {
  const answer = await $selectData<SpecialNeedsChoice>(pageLink('/pages/utils/choose-need', { selected: JSON.stringify(needs) }))
  return answer ? markedNeeds(answer) : {}
}

/** A group that the buyer has not touched leaves its remark as it was. */
export function markedNeeds(answer: SpecialNeedsChoice): Partial<MarkedNeeds> {
  const { hcmk, wlmk, returntype } = answer
  const count = asList(hcmk).length + asList(wlmk).length + (returntype ? 1 : 0)
  return {
    needs: { ...answer, count },
    ...(hcmk && { productremark: asList(hcmk).join(',') }),
    ...(wlmk && { logistpackremark: asList(wlmk).join(',') }),
    ...(returntype && { returntype }),
  }
}
