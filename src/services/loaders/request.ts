import { hasInjectionContext, inject, markRaw } from 'vue'
import { PAGE, type Actor } from '@/runtime/pages'
import { SIGN_IN_CODES } from '@/services/api/account'
import { askQuietly, type Body } from '@/services/api/api'
import { callCached } from '@/services/api/response-cache'
import { followActs, hasChangedSince, presentMoment } from '@/services/changes/changes'
import { $doing, $done } from '@/services/dialogs/dialogs'
import { useUserStore } from '@/store/user'
import type { ApiResult } from '@/types/contract'

export interface LoadHooks<R extends ApiResult | null> {
  /** in whose name it loads; the page whose setup makes the loader unless given */
  by?: Actor
  /** the busy overlay while loading; a further page comes without one, in the middle of the user's taps */
  showLoadding?: boolean
  /** takes the place of the busy overlay's start */
  onLoading?: () => void
  /** what a good reply without `data` stands for, where the server says "nothing" so; else that is a failed load */
  noData?: Partial<NonNullable<NonNullable<R>['data']>>
  onLoaded?: (reply: R) => void
  loaded?: (reply: R) => void
  onDataChange?: () => void
  onError?: (reply: R) => void
  /** what stands is left alone, whatever is done meanwhile: the page sees to it by itself */
  stays?: boolean
  /** for a page that does more with a reply than show it: its own way to load, after a refusal for sign-in */
  onSignedIn?: () => unknown
}

/** What is asked of the server, and what becomes of the answer. */
interface Question<R> {
  apiname: string
  fields: Body
  /** takes over a successful reply, and may replace it */
  use: (reply: R) => R
  /** the answer is added to what stands already */
  adds?: boolean
}

/** What every loader has: its state, and the rule that only the newest request may write its result. */
export abstract class Request<R extends ApiResult | null> {
  loading = false
  inited = false
  /** why the last load failed */
  error: string | null = null
  private newest = 0
  private readonly by: Actor
  /** the questions whose answers stand, and when they were asked */
  protected standing: Question<R>[] = []
  private asOf = 0
  private underWay: Promise<unknown> | undefined
  private covers = false

  constructor(protected readonly hooks: LoadHooks<R>) {
    this.by = markRaw(hooks.by ?? { page: hasInjectionContext() ? inject(PAGE, null) : null })
  }

  /** Keeps what stands true to what the user does on other pages. */
  follow(): void {
    const { page } = this.by
    if (page && !this.hooks.stays) {
      const names = () => this.names()
      followActs({ page, names, isOutdated: () => this.isOutdated(), refresh: () => this.catchUp() })
    }
  }

  private names(): string[] {
    return this.standing.map(({ apiname }) => apiname)
  }

  private isOutdated(asOf = this.asOf): boolean {
    return hasChangedSince(this.names(), asOf)
  }

  /**
   * Calls the server. A reply that the page cannot handle counts as a failed load. The result is nothing when a newer
   * request has taken this one's place.
   */
  protected async ask(question: Question<R>, cacheSeconds: number, failed?: () => unknown): Promise<{ reply: R; ok: boolean } | undefined> {
    const { apiname, fields, adds } = question
    const [turn, asOf] = [++this.newest, presentMoment()]
    this.covers ||= !adds && (this.hooks.showLoadding ?? true)
    if (this.hooks.onLoading) this.hooks.onLoading()
    else if (this.covers) $doing(this.by)
    this.loading = true

    const call = callCached(this.by, apiname, fields, cacheSeconds)
    this.underWay = call
    const answer = await call
    if (turn !== this.newest) return
    this.end()
    const take = () => this.takeOver(question, answer.reply as R, answer.ok)
    const { reply, succeeded } = adds ? take() : this.renew(take)
    if (succeeded) {
      this.standing = markRaw(adds ? [...this.standing, question] : [question])
      if (!adds) this.asOf = asOf
    } else failed?.()
    this.finish(reply, succeeded)
    return { reply, ok: answer.ok }
  }

  private takeOver({ apiname, use }: Question<R>, reply: R, ok: boolean): { reply: R; succeeded: boolean } {
    if (ok && !reply?.data && this.hooks.noData) reply = { ...reply, data: this.hooks.noData }
    try {
      this.hooks.onLoaded?.(reply)
      if (ok) {
        this.hooks.loaded?.(reply)
        reply = use(reply)
        return { reply, succeeded: !!reply?.data }
      }
    } catch (error) {
      console.error(`the reply of ${apiname} could not be used`, error)
    }
    return { reply, succeeded: false }
  }

  /**
   * Asks once more for all that stands, unseen: no overlay, nothing folds or moves, and whatever fails leaves it as it
   * is. A load that is begun meanwhile goes first; an answer that may not know the newest act is not used.
   */
  async refresh(): Promise<void> {
    const { newest, standing } = this
    const asOf = presentMoment()
    const replies = await Promise.all(standing.map(({ apiname, fields }) => askQuietly(this.by, apiname, fields)))
    if (newest !== this.newest || replies.includes(null) || this.isOutdated(asOf)) return
    this.renew(() => replies.forEach((reply, at) => this.takeOver(standing[at]!, reply as R, true)))
    this.asOf = asOf
    this.error = null
    this.hooks.onDataChange?.()
  }

  private async catchUp(): Promise<void> {
    while (this.loading) await this.underWay
    const { newest } = this
    // the end of an act that is under way is waited for
    if (!this.isOutdated() || this.isOutdated(presentMoment())) return
    await this.refresh()
    if (newest !== this.newest) await this.catchUp()
  }

  /** Puts the new answers in the place of what stands. */
  protected renew<T>(take: () => T): T {
    return take()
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
    if (this.covers) $done(this.by)
    this.covers = false
    this.loading = false
  }

  /** Drops a request that is still on its way. */
  protected forget(): void {
    this.newest++
    this.standing = []
    this.end()
  }
}
