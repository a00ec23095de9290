import { shallowRef } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import { askQuietly } from '@/services/api/api'
import { $toast } from '@/services/dialogs/dialogs'
import type { PushedProduct, RoomProduct } from '@/types/live/room'
import type { Chat } from './chat'

/** Pushing a product into the room, its card, and telling the room who goes to buy. */
export function useProducts(rid: number, chat: Chat, isStaff: boolean) {
  const actions = usePageActions()
  const { $callapi, $goto } = actions
  const productObj = shallowRef<PushedProduct>()
  let newest = 0

  /** Who has not asked for a card is not told that it can't be had. */
  async function show(pid: number | string, isPushed = false): Promise<void> {
    const turn = ++newest
    const [api, fields] = ['live/getProductDetail', { rid, pid }] as const
    const product: PushedProduct | undefined = (await (isPushed ? askQuietly(actions, api, fields) : $callapi(api, fields)))?.data
    if (product && turn === newest) productObj.value = product
  }

  async function push({ pid, name }: RoomProduct): Promise<void> {
    if (!(await chat.sendEventMessage('PUSH_PRODUCT', { pid }))) return $toast('发送失败，请重试')
    // what a colleague has pushed gives way here too
    if (productObj.value) void show(pid, true)
    await $toast('商品信息已推送直播间展示~')
    await chat.sendMessage(`向你推荐 ${name}`)
  }

  const announceBuying = (what: string) => void (isStaff || chat.sendMessage(`正在去购买${what}`, 'buy'))

  function buy(name: string | undefined, path: string | undefined): void {
    if (!path) return void $toast('路由参数有误~')
    announceBuying(name ?? '')
    void $goto(path)
  }

  return { productObj, show, push, announceBuying, buy }
}
