import type { PageActions } from '@/services/actions/page-actions'
import { $toast } from '@/services/dialogs/dialogs'
import { oneAtATime } from '@/services/timing/one-at-a-time'

/** Follows a room, or ends that; tells whether the server did it. */
export const toggleMark = oneAtATime(
  async ({ $send }: PageActions, room: { id: number; ismarked?: boolean }) => {
    const marked = !room.ismarked
    if (!(await $send('live/doUserLiveRoomAction', { rid: room.id, action: marked ? 'mark' : 'unmark' }, { busy: false }))) return false
    room.ismarked = marked
    void $toast(marked ? '关注成功' : '已取消关注')
    return true
  },
  (_actions, { id }) => id,
)
