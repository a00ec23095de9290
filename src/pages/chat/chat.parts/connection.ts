import { onShow } from '@/runtime/pages'
import { $toast } from '@/services/dialogs/dialogs'
import { $QXWS, type EventBusOptions } from '@/services/events/event-bus'
import type { ChatCalls } from '@/types/chat/chat'

export interface Access {
  appid: string
  token: string
  wsurl: string
  lang: string
}

const LOST = '连接已断开，请稍后再试'

/** The one connection to the chat service. It ends with the component that made it. */
export function connectChat(access: () => Access, hooks: Pick<EventBusOptions, 'subscribe' | 'onOpen' | 'onError'>) {
  const bus = $QXWS({
    ...hooks,
    wsurl: access().wsurl,
    channel: 'user',
    beforesend(frame) {
      const { token, appid, lang } = access()
      frame._token = token
      if (frame.type === 'method') frame.data = { ...frame.data, _appid: appid, _lang: lang }
    },
  })

  /** Nothing after a failure, of which the user is told unless it is a call that the user has not asked for. */
  function call<N extends keyof ChatCalls>(name: N, request: ChatCalls[N]['request'], unasked = false) {
    const answered = new Promise<ChatCalls[N]['data'] | undefined>((resolve) => {
      const fail = (reply: { msg?: string } | null) => {
        if (!bus.userclose && (reply || !unasked)) void $toast(reply ? reply.msg || '请求失败' : LOST)
        resolve(undefined)
      }
      // a line that is about to stand takes it along
      if (bus.ws.isclose) fail(null)
      else bus.callapi(name, request, (reply) => resolve(reply?.data), fail)
    })
    return answered
  }

  /** While the line is down it is only noted: the next connection is told everything. */
  const attach = (data: Record<string, unknown>) => void (bus.ws.isopen ? bus.attach(data) : Object.assign(bus.attachdata, data))

  onShow(() => bus.renew())

  return { call, attach, reconnect: () => bus.connect() }
}
