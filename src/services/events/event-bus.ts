import { getCurrentScope, onScopeDispose } from 'vue'
import { EventSocket, type Frame, type FrameHandler, type MethodReply } from './event-socket'

export interface EventBusOptions {
  /** the address; the channel is written behind it */
  wsurl: string
  channel?: string
  /** keeps the line up while nothing is said */
  autoping?: boolean
  /** what to do with the messages of each tag */
  subscribe?: Record<string, FrameHandler>
  onOpen?: () => void
  onError?: () => void
  onClose?: () => void
  /** may add members to every frame that goes out */
  beforesend?: (frame: Frame) => void
}

const RECONNECT_AFTER_CLOSE = 3000
const RECONNECT_AFTER_ERROR = 30_000

/** Phones that started together do not ping together. */
const pingPeriod = () => 1000 * Math.floor(50 + 5 * Math.random())

const succeeded = (reply: MethodReply | null): boolean => parseInt(String(reply?.code), 10) === 0

/**
 * A lasting connection to an event bus: it comes back after a drop, with its subscriptions and with what it has told
 * the server of itself.
 */
export class EventBus {
  ws!: EventSocket
  /** what describes this client to the server */
  readonly attachdata: Record<string, unknown> = {}
  userclose = false
  private channel: string
  private reconnect?: { at: number; timer: ReturnType<typeof setTimeout> }
  private readonly pinger?: ReturnType<typeof setInterval>

  constructor(private readonly options: EventBusOptions) {
    if (!options.wsurl) throw new Error('event bus: no address')
    this.channel = options.channel || 'default'
    this.connect()
    if (options.autoping) this.pinger = setInterval(() => this.ws.isopen && this.ws.ws.ask('ping'), pingPeriod())
  }

  /** Opens a new connection at once, in the place of the one there is. */
  connect(): void {
    this.cancelReconnect()
    this.ws?.giveUp()
    const ifCurrent = (action: () => void) => () => {
      if (this.ws === socket) action()
    }
    const socket: EventSocket = new EventSocket(this.options.wsurl + this.channel, {
      beforesend: this.options.beforesend,
      onOpen: ifCurrent(() => this.introduce()),
      onError: ifCurrent(() => {
        this.reconnectIn(RECONNECT_AFTER_ERROR)
        this.options.onError?.()
      }),
      onClose: ifCurrent(() => {
        this.reconnectIn(RECONNECT_AFTER_CLOSE)
        this.options.onClose?.()
      }),
    })
    this.ws = socket
  }

  /** Puts a new connection in the place of one that may have died unseen, unless that one is being used. */
  renew(): void {
    if (this.reconnect || (this.ws.isopen && !this.ws.seqmap.size)) this.connect()
  }

  send(data: unknown, tag?: string): void {
    this.ws.send(data, tag)
  }

  /** Ends the connection for good. */
  close(): void {
    this.userclose = true
    this.cancelReconnect()
    clearInterval(this.pinger)
    this.ws.close()
    this.ws.answerAll()
  }

  /** Calls a method of the server. A refusal, or null for a lost connection, goes to `fail`, else `ok` gets null. */
  callapi(method: string, data?: unknown, ok?: (reply: MethodReply | null) => void, fail?: (reply: MethodReply | null) => void): void {
    const answer = (reply: MethodReply | null) => {
      if (succeeded(reply)) ok?.(reply)
      else if (fail) fail(reply)
      else ok?.(null)
    }
    this.ws.method(method, data, ok || fail ? answer : undefined)
  }

  /** Moves to another channel, and stays there after a drop. */
  change(channel: string): void {
    this.channel = channel
    this.ws.rawsend({ type: 'command', tag: 'change', channel })
  }

  /** Tells the server more of this client; after a drop it is told everything again. */
  attach(data: Record<string, unknown>): void {
    Object.assign(this.attachdata, data)
    this.ws.rawsend({ type: 'command', tag: 'attach', data })
  }

  private introduce(): void {
    for (const [tag, handler] of Object.entries(this.options.subscribe ?? {})) this.ws.subscribe(tag, handler)
    if (Object.keys(this.attachdata).length) this.ws.rawsend({ type: 'command', tag: 'attach', data: this.attachdata })
    this.options.onOpen?.()
  }

  /** One attempt is pending at most, the earliest that was asked for. */
  private reconnectIn(ms: number): void {
    const at = Date.now() + ms
    if (this.userclose || (this.reconnect && this.reconnect.at <= at)) return
    this.cancelReconnect()
    this.reconnect = { at, timer: setTimeout(() => this.connect(), ms) }
  }

  private cancelReconnect(): void {
    clearTimeout(this.reconnect?.timer)
    this.reconnect = undefined
  }
}

/** Connects to an event bus. Ends with the component whose setup asked for it, else with its `close`. */
export function $QXWS(options: EventBusOptions): EventBus {
  const bus = new EventBus(options)
  if (getCurrentScope()) onScopeDispose(() => bus.close())
  return bus
}

export const QXWS = $QXWS
