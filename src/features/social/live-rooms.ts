import type { FirstActions } from '@/services/actions/first-actions'
import { $toast } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import type { ModelName } from '@/types/app/share'
import type { LiveRoom } from '@/types/live/live.api'

/** Lets the user choose one of the live rooms that he manages. */
export async function $choiceLiveRoom({ $choiceAction, $send }: FirstActions): Promise<LiveRoom | null> {
  const reply = await $send('live/getMyLiveRooms')
  if (!reply?.data) return null
  const rooms = asList(reply.data.items)
  if (!rooms.length) {
    void $toast('暂无可管理的直播间')
    return null
  }
  return rooms[await $choiceAction(rooms.map((room) => room.name))] ?? null
}

/** Puts a product into one of the user's live rooms; what the server says of it, or nothing. */
export async function $addToLiveRoom(actions: FirstActions, model: ModelName, objid: number | string): Promise<object | undefined> {
  const room = await $choiceLiveRoom(actions)
  if (!room?.id || !(await actions.$query(`确定要添加到直播间${room.name}吗？`))) return
  const reply = await actions.$send('live/addProductToRoom', { rid: room.id, model, objid })
  if (reply?.data) void $toast('添加成功')
  return reply?.data
}
