import { $lazy } from '@/services/api/lazy'
import { dial } from '@/services/device/phone'
import { $toast } from '@/services/dialogs/dialogs'

/** Calls the platform's arbitration desk of that kind, or the one for everything else. */
export async function $applyArbitration(key: string): Promise<void> {
  const phones = (await $lazy('setting'))?.arbitration_phones ?? {}
  const number = phones[key] || phones.default
  if (number) dial(number)
  else void $toast('仲裁功能尚未开通')
}

export const $contactAfterSales = dial
