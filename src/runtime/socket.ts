import { NETWORK_TIMEOUT } from './request'

/** Calls over a socket that have no answer after this long count as failed. */
export const ANSWER_TIME = 10_000

export interface SocketEvents {
  open?: () => void
  message?: (text: string) => void
  close?: () => void
  error?: () => void
}

export interface Socket {
  /** false when the socket is not open */
  send(text: string): boolean
  /** The same for what is sure to be answered. A line over which nothing comes then has died, and ends. */
  ask(text: string): boolean
  close(): void
}

/**
 * One connection to a server that answers "ping" with "pong". One that never opened, or not in time, reports an error
 * only; its close goes without saying. A phone that sleeps or changes its network often leaves a dead line, of which
 * the browser says nothing for minutes: so it is tried when the user returns.
 */
export function openSocket(url: string, on: SocketEvents): Socket {
  const socket = new WebSocket(url)
  const timer = setTimeout(() => socket.close(), NETWORK_TIMEOUT)
  let opened = false
  let hasEnded = false
  let silence: ReturnType<typeof setTimeout> | undefined

  function end(): void {
    if (hasEnded) return
    hasEnded = true
    clearTimeout(timer)
    clearTimeout(silence)
    document.removeEventListener('visibilitychange', tryLine)
    socket.close()
    if (opened) on.close?.()
  }

  function send(text: string): boolean {
    if (hasEnded || socket.readyState !== WebSocket.OPEN) return false
    socket.send(text)
    return true
  }

  function ask(text: string): boolean {
    const sent = send(text)
    if (sent) silence ??= setTimeout(end, ANSWER_TIME)
    return sent
  }

  const tryLine = () => void (document.visibilityState === 'visible' && ask('ping'))
  document.addEventListener('visibilitychange', tryLine)
  socket.onopen = () => {
    opened = true
    clearTimeout(timer)
    on.open?.()
  }
  socket.onmessage = ({ data }) => {
    clearTimeout(silence)
    silence = undefined
    if (!hasEnded && typeof data === 'string' && data !== 'pong') on.message?.(data)
  }
  socket.onerror = () => hasEnded || on.error?.()
  socket.onclose = end
  return { send, ask, close: () => socket.close() }
}
