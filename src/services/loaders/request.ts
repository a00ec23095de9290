import { hasInjectionContext, inject, markRaw } from 'vue'
import { PAGE, type Actor } from '@/runtime/pages'
import { SIGN_IN_CODES } from '@/services/api/account'
import type { Body } from '@/services/api/api'
import { callCached } from '@/services/api/response-cache'
import { $doing, $done } from '@/services/dialogs/dialogs'
import { useUserStore } from '@/store/user'
import type { ApiResult } from '@/types/contract'

export interface LoadHooks<R extends ApiResult | null> {
  /** in whose name it loads; the page whose setup makes the loader unless given */
  by?: Actor
  /** the busy overlay while loading */
  showLoadding?: boolean
  /** takes the place of the busy overlay's start */
  onLoading?: () => void
  /** what a good reply without `data` stands for, where the server says "nothing" so; else that is a failed load */
  noData?: Partial<NonNullable<NonNullable<R>['data']>>
  onLoaded?: (reply: R) => void
  loaded?: (reply: R) => void
  onDataChange?: () => void
  onError?: (reply: R) => void
  /** for a page that does more with a reply than show it: its own way to load, after a refusal for sign-in */
  onSignedIn?: () => unknown
}

/** What every loader has: its state, and the rule that only the newest request may write its result. */
export abstract class Request<R extends ApiResult | null> {
  loading = false
  inited = false
  /** why the last load failed */
  error: string | null = null
  private newest = 0
  private readonly by: Actor

  constructor(protected readonly hooks: LoadHooks<R>) {
    this.by = markRaw(hooks.by ?? { page: hasInjectionContext() ? inject(PAGE, null) : null })
  }

  private get busy(): boolean {
    return this.hooks.showLoadding ?? true
  }

  /**
   * Calls the server; `use` takes over a successful reply, and may replace it. A reply that the page cannot handle
   * counts as a failed load. The result is nothing when a newer request has taken this one's place.
   */
  protected async ask(
    apiname: string,
    fields: Body,
    cacheSeconds: number,
    use: (reply: R) => R,
    failed?: () => unknown,
  ): Promise<{ reply: R; ok: boolean } | undefined> {
    const turn = ++this.newest
    if (this.hooks.onLoading) this.hooks.onLoading()
    else if (this.busy) $doing(this.by)
    this.loading = true

    const answer = await callCached(this.by, apiname, fields, cacheSeconds)
    if (turn !== this.newest) return
    this.end()
    let reply = answer.reply as R
    if (answer.ok && !reply?.data && this.hooks.noData) reply = { ...reply, data: this.hooks.noData }
    let succeeded = false
    try {
      this.hooks.onLoaded?.(reply)
      if (answer.ok) {
        this.hooks.loaded?.(reply)
        reply = use(reply)
        succeeded = !!reply?.data
      }
    } catch (error) {
      console.error(`the reply of ${apiname} could not be used`, error)
    }
    if (!succeeded) failed?.()
    this.finish(reply, succeeded)
    return { reply, ok: answer.ok }
  }

  /** Loads from the beginning. */
  protected abstract restart(): unknown

  /** The page that had to ask for a sign-in has its data when the user comes back to it. */
  private restartWhenSignedIn(): void {
    const { by, newest } = this
    const onShow = () => {
      if (!useUserStore().user.id) return
      by.page?.hooks.show.delete(onShow)
      if (newest === this.newest) void (this.hooks.onSignedIn ? this.hooks.onSignedIn() : this.restart())
    }
    by.page?.hooks.show.add(onShow)
  }

  private finish(reply: R, succeeded: boolean): void {
    this.error = succeeded ? null : reply?.msg || '加载失败'
    if (succeeded) this.inited = true
    else if (SIGN_IN_CODES.includes(Number(reply?.code))) this.restartWhenSignedIn()
    this.hooks.onDataChange?.()
    if (!succeeded) this.hooks.onError?.(reply)
  }

  private end(): void {
    if (this.loading && this.busy) $done(this.by)
    this.loading = false
  }

  /** Drops a request that is still on its way. */
  protected forget(): void {
    this.newest++
    this.end()
  }
}
