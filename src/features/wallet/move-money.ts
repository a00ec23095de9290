import { shieldTap } from '@/runtime/pages/tap-shield'
import type { PageActions } from '@/services/actions/page-actions'
import { $msg } from '@/services/dialogs/dialogs'
import type { ApiRequest } from '@/types/contract'

const NAMES = { 'user/drawMoney': '提现', 'user/transeRebateMoney': '转入' }

/**
 * Sends a request that moves money each time it arrives. Without a reply it may have arrived all the same: the user is
 * told so, and the caller closes its form and loads its list.
 */
export async function moveMoney<N extends keyof typeof NAMES>(
  { $busy, $loadUserInfo, callAny }: PageActions,
  name: N,
  request: ApiRequest<N> & object,
): Promise<'done' | 'refused' | 'unknown'> {
  shieldTap()
  const reply = await $busy(() => callAny(name, request))
  if (reply?.code) return 'refused'
  if (reply?.data) return 'done'
  // by the time this has been read, the network may be back and the server done
  void $msg(`没有收到结果，${NAMES[name]}可能已经成功。请先核对余额和账本记录，不要重复提交。`).then(() => $loadUserInfo())
  return 'unknown'
}
