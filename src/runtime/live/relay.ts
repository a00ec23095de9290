/*
 * Sends numbered requests over one socket and hands the relay's events to the listeners. Each
 * connection starts with a login, and `ready` follows only when that succeeds. When the socket
 * ends, open requests fail and a new connection is tried after a pause, until `close` is called.
 * Requests are not repeated on the new connection, so callers restore their own state at `ready`.
 */
import type { RelayEvents } from '@/types/live/relay'
import { ANSWER_TIME, openSocket, type Socket } from '../socket'

export interface Credentials {
  /** address of the relay's socket */
  server: string
  sdkAppID: number
  userID: string
  userSig: string
}

export class RelayError extends Error {
  constructor(
    readonly code: number,
    message = '',
  ) {
    super(message)
  }
}

export type Relay = ReturnType<typeof openRelay>
type Listeners = { [K in keyof RelayEvents]?: (data: RelayEvents[K]) => void } & {
  /** signed in: at first, and after every break */ ready: () => void
}

const AGAIN_AFTER = 1500
const NO_CONNECTION = -1

/** A signed-in connection to the relay of the live rooms. It comes back by itself until it is closed. */
export function openRelay({ server, ...login }: Credentials, on: Listeners) {
  const waiting = new Map<number, (result: { code?: number; msg?: string; data?: unknown }) => void>()
  let socket: Socket
  let sequence = 0
  let closed = false
  let again: ReturnType<typeof setTimeout> | undefined

  function call<T = void>(tag: string, data?: object): Promise<T> {
    return new Promise((resolve, reject) => {
      const _seq = ++sequence
      // Failing takes the same path as an answer, so the timer and the entry are cleared in one
      // place.
      const fail = () => waiting.get(_seq)?.({ code: NO_CONNECTION, msg: `no answer to ${tag}` })
      const timer = setTimeout(fail, ANSWER_TIME)
      // Removes its own entry, so an answer that comes after the time limit finds nobody and is
      // ignored. A code of 0 or none counts as success.
      waiting.set(_seq, (result) => {
        clearTimeout(timer)
        waiting.delete(_seq)
        if (result.code) reject(new RelayError(result.code, result.msg))
        else resolve(result.data as T)
      })
      // What cannot be sent fails at once instead of waiting for the timer; the entry must already
      // be in `waiting` for that.
      if (!socket.ask(JSON.stringify({ type: 'method', tag, data, _seq }))) fail()
    })
  }

  function receive(text: string): void {
    const { type, tag, data, _seq } = JSON.parse(text)
    if (type === 'method') waiting.get(_seq)?.(data)
    else if (!closed) on[tag as keyof RelayEvents]?.(data)
  }

  function broken(): void {
    for (const settle of waiting.values()) settle({ code: NO_CONNECTION, msg: 'the connection has ended' })
    // Serves both the end and an error of the socket; clearing the timer keeps two reports from
    // starting two connections.
    clearTimeout(again)
    if (!closed) again = setTimeout(connect, AGAIN_AFTER)
  }

  function connect(): void {
    const open = () => call('login', login).then(() => closed || on.ready(), console.warn)
    socket = openSocket(server, { open, message: receive, close: broken, error: broken })
  }
  connect()

  return {
    call,
    /** for what needs no answer */
    tell: (tag: string, data?: object) => void socket.send(JSON.stringify({ type: 'method', tag, data })),
    close(): void {
      closed = true
      clearTimeout(again)
      socket.close()
    },
  }
}
