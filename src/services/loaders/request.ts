import type { ApiResult } from '@/types/api/contract'
import type { Body } from '../api'
import { $doing, $done } from '../dialogs'
import { callCached, type CachedReply } from '../response-cache'

export interface LoadHooks<R extends ApiResult | null> {
  /** the busy overlay while loading */
  showLoadding?: boolean
  /** takes the place of the busy overlay's start */
  onLoading?: () => void
  onLoaded?: (reply: R) => void
  loaded?: (reply: R) => void
  onDataChange?: () => void
  onError?: (reply: R) => void
}

/** What every loader has: its state, and the rule that only the newest request may write its result. */
export abstract class Request<R extends ApiResult | null> {
  loading = false
  inited = false
  /** why the last load failed */
  error: string | null = null
  private newest = 0

  constructor(protected readonly hooks: LoadHooks<R>) {}

  /** The answer, or nothing when a newer request has taken its place. */
  protected async ask(apiname: string, fields: Body, cacheSeconds = 0): Promise<CachedReply | undefined> {
    const turn = ++this.newest
    const { hooks } = this
    const busy = hooks.showLoadding ?? true
    if (hooks.onLoading) hooks.onLoading()
    else if (busy) $doing()
    this.loading = true

    const answer = await callCached(apiname, fields, cacheSeconds)
    if (turn !== this.newest) return
    hooks.onLoaded?.(answer.reply as R)
    if (answer.ok) hooks.loaded?.(answer.reply as R)
    if (busy) $done()
    this.loading = false
    return answer
  }

  protected finish(reply: R, succeeded: boolean): void {
    this.error = succeeded ? null : reply?.msg || '加载失败'
    if (succeeded) this.inited = true
    this.hooks.onDataChange?.()
    if (!succeeded) this.hooks.onError?.(reply)
  }

  /** Drops a request that is still on its way. */
  protected forget(): void {
    this.newest++
    this.loading = false
  }
}
