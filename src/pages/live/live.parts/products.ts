import { shallowRef } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import { $toast } from '@/services/dialogs/dialogs'
import type { PushedProduct, RoomProduct } from '@/types/live/room'
import type { Chat } from './chat'

/** Pushing a product into the room, its card, and telling the room who goes to buy. */
export function useProducts(rid: number, chat: Chat, isStaff: boolean) {
  const { $callapi, $goto } = usePageActions()
  const productObj = shallowRef<PushedProduct>()
  let newest = 0

  async function show(pid: number | string): Promise<void> {
    const turn = ++newest
    const product = (await $callapi('live/getProductDetail', { rid, pid }))?.data
    if (product && turn === newest) productObj.value = product
  }

  async function push({ pid, name }: RoomProduct): Promise<void> {
    if (!(await chat.sendEventMessage('PUSH_PRODUCT', { pid }))) return $toast('发送失败，请重试')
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
