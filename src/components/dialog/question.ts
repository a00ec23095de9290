import { onScopeDispose, shallowRef, type ShallowRef } from 'vue'

interface Question<T> {
  /** somebody waits for an answer */
  asked: Readonly<ShallowRef<boolean>>
  ask(): Promise<T | null>
  /** null says that there is none; with nobody waiting nothing happens */
  answer(value: T | null): void
}

/**
 * What a dialog owes the one who opened it: one answer. Opening it anew, and the end of the component, answer a
 * question that still waits with null.
 */
export function useQuestion<T>(): Question<T> {
  const asked = shallowRef(false)
  let settle: ((value: T | null) => void) | undefined

  function answer(value: T | null): void {
    const waiting = settle
    settle = undefined
    asked.value = false
    waiting?.(value)
  }

  function ask(): Promise<T | null> {
    answer(null)
    asked.value = true
    return new Promise((resolve) => (settle = resolve))
  }

  onScopeDispose(() => answer(null))
  return { asked, ask, answer }
}
