import type { Actor } from '@/runtime/pages'
import { $msg } from '@/services/dialogs/dialogs'
import { openPage } from '@/services/navigation/navigation'
import { useUserStore } from '@/store/user'

/** Asks a signed-in user without a city to give one, and leads to where that is done. */
export async function $checkAddress(by: Actor, toEdit = false): Promise<void> {
  const { user } = useUserStore()
  if (!user.id || user.area) return
  await $msg('检测到未填写地址，请先填写地址')
  if (useUserStore().user.id === user.id) await openPage(by, toEdit ? '/pages/me/address/edit?id=' : '/pages/me/setinfo')
}
