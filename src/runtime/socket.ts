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

/** One connection. A socket that has not opened in time fails: it reports an error, then its close. */
export function openSocket(url: string, on: SocketEvents): Socket {
  const socket = new WebSocket(url)
  const timer = setTimeout(() => socket.close(), NETWORK_TIMEOUT)
  socket.onopen = () => {
    clearTimeout(timer)
    on.open?.()
  }
  socket.onmessage = (event) => {
    if (typeof event.data === 'string') on.message?.(event.data)
  }
  socket.onerror = () => on.error?.()
  socket.onclose = () => {
    clearTimeout(timer)
    on.close?.()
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
