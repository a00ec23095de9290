import { NETWORK_TIMEOUT } from './request'

export interface SocketEvents {
  open?: () => void
  message?: (text: string) => void
  close?: () => void
  error?: () => void
}

export interface Socket {
  /** false when the socket is not open */
  send(text: string): boolean
  close(): void
}

/** One connection. One that never opened, or not in time, reports an error only; its close goes without saying. */
export function openSocket(url: string, on: SocketEvents): Socket {
  const socket = new WebSocket(url)
  const timer = setTimeout(() => socket.close(), NETWORK_TIMEOUT)
  let opened = false
  socket.onopen = () => {
    opened = true
    clearTimeout(timer)
    on.open?.()
  }
  socket.onmessage = (event) => {
    if (typeof event.data === 'string') on.message?.(event.data)
  }
  socket.onerror = () => on.error?.()
  socket.onclose = () => {
    clearTimeout(timer)
    if (opened) on.close?.()
  }
  return {
    send(text) {
      if (socket.readyState !== WebSocket.OPEN) return false
      socket.send(text)
      return true
    },
    close: () => socket.close(),
  }
}
