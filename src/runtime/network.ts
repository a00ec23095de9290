/*
 * Turns what the browser knows of its connection into a plain snapshot, and hands a listener a
 * fresh one at each "online" or "offline" event.
 */
import { getCurrentScope, onScopeDispose } from 'vue'

export interface NetworkState {
  isConnected: boolean
  /** "wifi", "4g" … where the browser tells, "none" without a network, else "unknown" */
  networkType: string
}

interface Connection {
  type?: string
  effectiveType?: string
}

export function networkState(): NetworkState {
  if (!navigator.onLine) return { isConnected: false, networkType: 'none' }
  const connection = (navigator as Navigator & { connection?: Connection }).connection
  // `effectiveType` rates speed, not the medium: unless wifi is asked for first, a fast one would
  // be told as "4g".
  const networkType = connection?.type === 'wifi' ? 'wifi' : (connection?.effectiveType ?? 'unknown')
  return { isConnected: true, networkType }
}

export function onNetworkChange(listener: (state: NetworkState) => void): () => void {
  const tell = () => listener(networkState())
  window.addEventListener('online', tell)
  window.addEventListener('offline', tell)
  const off = () => {
    window.removeEventListener('online', tell)
    window.removeEventListener('offline', tell)
  }
  // Within a scope the listeners go with it; elsewhere they stay until the caller runs the result.
  if (getCurrentScope()) onScopeDispose(off)
  return off
}
