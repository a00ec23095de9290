import { ANSWER_TIME, openSocket, type Socket } from '@/runtime/socket'

/** What both sides of the event bus write to each other, as JSON text. */
export interface Frame {
  type: string
  tag?: string
  data?: any
  /** number of a call whose reply is awaited */
  _seq?: number
  [member: string]: unknown
}

/** The answer to a method call; `code` 0 means success. */
export interface MethodReply {
  code?: number | string
  msg?: string
  data?: any
  [member: string]: unknown
}

export type FrameHandler = (data: any) => void
/** gets null when the connection went before the reply came, or when none came in time */
type ReplyHandler = (reply: MethodReply | null) => void

interface SocketHooks {
  beforesend?: (frame: Frame) => void
  onOpen: () => void
  onError: () => void
  onClose: () => void
}

/** One connection to the event bus. What is sent before it stands waits in a queue. */
export class EventSocket {
  readonly ws: Socket
  isopen = false
  isclose = false
  readonly queue: string[] = []
  readonly subscribeMap = new Map<string, FrameHandler[]>()
  seq = 0
  readonly seqmap = new Map<number, ReplyHandler>()
  /** the server's name for this connection */
  cid: unknown

  constructor(
    url: string,
    private readonly hooks: SocketHooks,
  ) {
    this.ws = openSocket(url, {
      open: () => {
        this.isopen = true
        this.checkQueue()
        hooks.onOpen()
      },
      message: (text) => this.receive(text),
      error: hooks.onError,
      close: () => {
        this.isclose = true
        this.isopen = false
        hooks.onClose()
        this.answerAll()
      },
    })
  }

  checkQueue(): void {
    for (const text of this.queue.splice(0)) this.transmit(text)
  }

  /** Throws once the connection has gone. Returns the text of the frame. */
  rawsend(frame: Frame): string {
    if (this.isclose) throw new Error('websocket closed')
    this.hooks.beforesend?.(frame)
    const text = JSON.stringify(frame)
    if (this.isopen) {
      this.checkQueue()
      this.transmit(text, !!frame._seq)
    } else this.queue.push(text)
    return text
  }

  subscribe(tag: string, handler: FrameHandler): void {
    const name = tag || 'default'
    this.subscribeMap.set(name, [...(this.subscribeMap.get(name) ?? []), handler])
    this.rawsend({ type: 'subscribe', tag: name })
  }

  send(data: unknown, tag?: string): void {
    this.rawsend({ type: 'data', tag: tag || 'default', data })
  }

  method(tag: string, data: unknown, callback?: ReplyHandler): void {
    if (!callback) return void this.rawsend({ type: 'method', tag, data })
    const _seq = ++this.seq
    const text = this.rawsend({ type: 'method', tag, data, _seq })
    const timer = setTimeout(() => {
      // what counts as failed must not go out later
      if (this.queue.includes(text)) this.queue.splice(this.queue.indexOf(text), 1)
      this.onMethod({ type: 'method', _seq, data: null })
    }, ANSWER_TIME)
    this.seqmap.set(_seq, (reply) => {
      clearTimeout(timer)
      callback(reply)
    })
  }

  onMethod({ _seq, data }: Frame): void {
    const callback = this.seqmap.get(_seq!)
    this.seqmap.delete(_seq!)
    if (callback) guarded(callback, data)
  }

  close(): void {
    this.ws.close()
  }

  /** Tells everybody who still waits for a reply that none will come. */
  answerAll(): void {
    const waiting = [...this.seqmap.values()]
    this.seqmap.clear()
    for (const callback of waiting) guarded(callback, null)
  }

  /** Ends a connection that another one replaces: nothing it still does is heard. */
  giveUp(): void {
    this.isclose = true
    this.isopen = false
    this.queue.length = 0
    this.subscribeMap.clear()
    this.close()
    this.answerAll()
  }

  private transmit(text: string, isCall = false): void {
    if (!this.ws[isCall ? 'ask' : 'send'](text)) console.warn('event bus: a frame was not sent, the connection is closing')
  }

  private receive(text: string): void {
    const frame = readFrame(text)
    if (frame?.type === 'data') for (const handler of this.subscribeMap.get(frame.tag!) ?? []) guarded(handler, frame.data)
    else if (frame?.type === 'method') this.onMethod(frame)
    else if (frame?.type === 'subscribe') this.cid = frame.data?.cid
  }
}

function readFrame(text: string): Frame | null {
  try {
    return JSON.parse(text) as Frame | null
  } catch {
    console.warn('event bus: a message that is no JSON was ignored')
    return null
  }
}

/** A listener that fails keeps nothing from the next one. */
function guarded<T>(handler: (value: T) => void, value: T): void {
  try {
    handler(value)
  } catch (error) {
    console.error('event bus: a listener failed', error)
  }
}
