const held: Record<string, Map<string, unknown>> = ((globalThis as { vandoro?: typeof held }).vandoro ??= {})

/**
 * A map that both scripts of the app have in common. The first calls are a script of their own in the page's head
 * (build/page-head.ts), with a copy of every module that they need.
 */
export const sharedMap = <V>(name: string): Map<string, V> => (held[name] ??= new Map()) as Map<string, V>
