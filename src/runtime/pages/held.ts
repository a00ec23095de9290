import { onScopeDispose } from 'vue'
import type { Actor } from './actor'
import { usePage } from './hooks'
import { pageOf } from './stack'

/**
 * Some services work through a component that stands on the calling page: a pay sheet, a text prompt. Such a
 * component offers its methods here, under its fixed name; placing its tag on the page is enough.
 */
export function offerToPage(name: string, methods: object): void {
  const { held } = usePage()
  // a pay sheet brings its own captcha along: the page's one still stands when the sheet has gone
  held.set(name, [...(held.get(name) ?? []), methods])
  onScopeDispose(() =>
    held.set(
      name,
      held.get(name)!.filter((each) => each !== methods),
    ),
  )
}

/** What a page holds under that name; nothing when it lacks the component. For the app, the page on top. */
export function heldByPage<T>(by: Actor, name: string): T | undefined {
  return pageOf(by)?.held.get(name)?.at(-1) as T | undefined
}
