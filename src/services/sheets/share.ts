import type { Actor } from '@/runtime/pages'
import { $encodeData } from '@/services/format/encode'
import { $monitor } from '@/services/monitor'
import { openPage } from '@/services/navigation/navigation'
import { $selectData } from '@/services/navigation/select'
import type { GrantRequest, ShareData } from '@/types/app/share'

/** Opens the share page. `excludes` names targets that it should not offer, joined by ",". */
export function $share(by: Actor, share: ShareData, excludes = ''): void {
  void $monitor({ content: '转发', id: share.objid, name: 'common/site' })
  void openPage(by, `/pages/other/share?data=${$encodeData(share)}&excludes=${excludes}`)
}

/** Prepares a temporary authorisation; the prepared record, whose `share` can be shared, or nothing. */
export const $readyShareTAuth = (by: Actor, request: GrantRequest): Promise<{ share?: ShareData } | null | undefined> =>
  $selectData(by, `/pages/tauth/index?ready=${$encodeData(request)}`)
