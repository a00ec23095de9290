import { markRaw, reactive } from 'vue'
import { guardRows } from '@/runtime/pages/tap-shield'
import { fieldsOf, type Body } from '@/services/api/api'
import { asList } from '@/services/format/list'
import type { ApiData, ApiName, ApiRequest, ApiResult, PagedResult } from '@/types/contract'
import { Request, type LoadHooks } from './request'
import { outlineOf, renewRows } from './rows'

type Item<N extends ApiName> = ApiData<N> extends { items: (infer T)[] } ? T : never
type Reply<N extends ApiName> = ApiResult<ApiData<N>> | null

export interface PagerOptions<N extends ApiName> extends LoadHooks<Reply<N>> {
  apiname: N | (() => N)
  /** request fields, or what gives them; further pages are asked with those of the first */
  param?: Partial<ApiRequest<N>> | (() => Partial<ApiRequest<N>> | undefined)
  /** merged over the request last: what goes along and is no filter, so the rows are the same ones with another value */
  getParam?: (pager: Pager<N>) => object | undefined
  size?: number
  /** answers from the device while a reply is less than a minute old */
  cacheFirst?: boolean
  /** drops records that are listed already */
  delDuplicate?: boolean
}

const CACHE_SECONDS = 60

const idOf = (item: unknown) => (item as { id?: unknown } | undefined)?.id

/** Loads a list page by page. */
export class Pager<N extends ApiName> extends Request<Reply<N>> {
  items: Item<N>[] = []
  /** the whole `data` of the last reply */
  data: ApiData<N> | null = null
  /** that of the first page, which alone may carry sums and counts */
  firstData: ApiData<N> | null = null
  total = 0
  start: number | undefined
  size: number
  page = 1
  lastPage = 1
  hasNext = true
  hasPrev = false
  /** how many rows the page's own acts may have taken off the list on the server: as many have moved up; needs `delDuplicate` */
  gone = 0
  /** `code` of the last reply that had no `data` */
  code = 0
  private filter: Body = {}
  /** what the listed rows were asked with; nothing while no first page stands */
  private listed: string | undefined
  private lastLoad: [page?: number, append?: boolean] = [1]

  constructor(private readonly options: PagerOptions<N>) {
    super(options)
    this.size = options.size ?? 10
  }

  get apiname() {
    return this.options.apiname
  }

  /** How many there are, as the first page tells; nothing is known of it while none stands. */
  get count(): number | undefined {
    const first = this.firstData as PagedResult<Item<N>> | null
    return first ? Number(first.total) || 0 : undefined
  }

  first() {
    return this.load(1)
  }

  next() {
    return this.load(this.page + 1)
  }

  prev() {
    return this.load(this.page - 1)
  }

  reload() {
    return this.load()
  }

  /** Asks once more for what was asked last. */
  retry() {
    if (this.listed === undefined) return this.first()
    return this.lastLoad[1] ? this.more() : this.load(...this.lastLoad)
  }

  /** Adds the next page to the list; without one, or before the first stands, nothing is asked. */
  async more(): Promise<Reply<N>> {
    if (!this.hasNext || this.listed === undefined) return null
    if (this.gone && !(await this.fillUp())) return null
    return this.hasNext ? this.load(this.page + 1, true) : null
  }

  /** Adds what has moved up, onto pages that are listed already. */
  private async fillUp(): Promise<boolean> {
    const { page, gone } = this
    let whole = Math.max(0, page - Math.ceil(gone / this.size))
    while (whole < page) if (!(await this.load(++whole, true))?.data) return false
    this.standing = markRaw(this.standing.slice(0, page))
    this.gone -= gone
    return true
  }

  async load(page?: number, append = false): Promise<Reply<N>> {
    const further = append || (!!page && page > 1)
    if (this.loading && further) return null
    const { apiname, param, getParam, cacheFirst } = this.options
    if (!further) this.filter = { ...fieldsOf(param) }
    const fields = { ...this.filter, size: this.size, page: page || this.page || 1 }
    const name = typeof apiname === 'function' ? apiname() : apiname
    const request = { ...fields, ...getParam?.(this) }
    const asked = JSON.stringify([name, this.filter])
    this.lastLoad = [page, append]
    const use = (reply: Reply<N>) => {
      const data = reply?.data
      if (data) {
        this.take(data, page, append)
        this.listed = asked
      } else this.code = reply?.code ?? 0
      return reply
    }
    // rows of another filter do not stay under this one
    const failed = () => !further && asked !== this.listed && this.empty()
    const answer = await this.ask({ apiname: name, fields: request, use, adds: append }, cacheFirst ? CACHE_SECONDS : 0, failed)
    return answer?.ok ? answer.reply : null
  }

  protected restart() {
    return this.first()
  }

  reset(): void {
    this.forget()
    this.empty()
    this.page = 0
    this.hooks.onDataChange?.()
  }

  private empty(): void {
    this.items = []
    this.firstData = null
    this.total = 0
    this.page = 1
    this.hasPrev = false
    this.listed = undefined
    this.standing = []
  }

  /** What is listed stays listed as it is: the new values come into its rows. */
  protected override renew<T>(take: () => T): T {
    const { items: before, listed } = this
    const outlines = before.map(outlineOf)
    const taken = take()
    if (this.items === before || this.listed !== listed) return taken
    this.items = renewRows(before, this.items)
    if (outlines.some((outline, at) => outline !== outlineOf(this.items[at]))) guardRows()
    return taken
  }

  private take(data: ApiData<N>, page: number | undefined, append: boolean): void {
    const { items, start, total } = data as PagedResult<Item<N>>
    const arrived = asList(items)
    const kept = append ? this.items : []
    if (!append) this.gone = 0
    this.items = [...kept, ...this.withoutRepeats(arrived, kept)]
    this.start = start
    this.total = Number(total) || 0
    this.lastPage = Math.floor((this.total + this.size - 1) / this.size)
    if (page) this.page = Math.max(1, Math.min(page, this.lastPage))
    this.data = data
    if (!append && this.page <= 1) this.firstData = data
    this.hasPrev = this.page > 1
    this.hasNext = this.page < this.lastPage
  }

  private withoutRepeats(arrived: Item<N>[], kept: Item<N>[]): Item<N>[] {
    if (!this.options.delDuplicate) return arrived
    const listed = new Set(kept.map(idOf))
    return arrived.filter((item) => idOf(item) === undefined || (!listed.has(idOf(item)) && listed.add(idOf(item))))
  }
}

export function $Pager<N extends ApiName>(options: PagerOptions<N> | N) {
  const pager = reactive(new Pager<N>(typeof options === 'string' ? { apiname: options } : options)) as Pager<N>
  pager.follow()
  return pager
}
