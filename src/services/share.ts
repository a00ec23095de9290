import type { GrantRequest, ShareData } from '@/types/share'
import { $encodeData } from './encode'
import { $monitor } from './monitor'
import { openPage } from './navigation'
import { $selectData } from './select'

/** Opens the share page. `excludes` names targets that it should not offer, joined by ",". */
export function $share(share: ShareData, excludes = ''): void {
  void $monitor({ content: '转发', id: share.objid, name: 'common/site' })
  void openPage(`/pages/other/share?data=${$encodeData(share)}&excludes=${excludes}`)
}

/** Prepares a temporary authorisation; the prepared record, whose `share` can be shared, or nothing. */
export const $readyShareTAuth = (request: GrantRequest): Promise<{ share?: ShareData } | null | undefined> =>
  $selectData(`/pages/tauth/index?ready=${$encodeData(request)}`)
