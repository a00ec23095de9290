import { getCurrentScope, onScopeDispose } from 'vue'

type Listener = (value: unknown) => void

const listeners = new Map<string, Set<Listener>>()

/** App-wide events: a name and one value, heard by every page, covered ones too. */
export function emitEvent(name: string, value?: unknown): void {
  for (const listener of [...(listeners.get(name) ?? [])]) {
    try {
      listener(value)
    } catch (error) {
      console.error(`listener of "${name}" failed`, error)
    }
  }
}

/** Listens until the returned function is called, or until the page or component that listens is gone. */
export function onEvent<T = unknown>(name: string, listener: (value: T) => void): () => void {
  const entry = listener as Listener
  let set = listeners.get(name)
  if (!set) listeners.set(name, (set = new Set()))
  set.add(entry)
  const off = () => {
    const current = listeners.get(name)
    current?.delete(entry)
    if (current?.size === 0) listeners.delete(name)
  }
  if (getCurrentScope()) onScopeDispose(off)
  return off
}
