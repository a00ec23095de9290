import { reactive } from 'vue'
import { fieldsOf } from '@/services/api/api'
import type { ApiData, ApiName, ApiRequest, ApiResult } from '@/types/contract'
import { Request, type LoadHooks } from './request'

type Reply<D> = ApiResult<D> | null

export interface LoaderOptions<N extends ApiName, D = ApiData<N>> extends LoadHooks<Reply<D>> {
  apiname: N
  /** request fields, or what gives them at every load */
  param?: ApiRequest<N> | (() => ApiRequest<N>)
  /** the record is that of a day, a period or a search: it does not stay under another one whose load has failed */
  filtered?: boolean
  /** seconds for which a reply is kept on the device */
  cacheTimeout?: number
  /** may replace a reply before it is used */
  handleResponse?: (reply: Reply<D>) => Reply<D>
}

/** Loads one record and keeps it, with its state. */
export class Loader<N extends ApiName, D = ApiData<N>> extends Request<Reply<D>> {
  data: D | null = null
  /** the fields with which it was asked for */
  private shown: string | undefined

  constructor(private readonly options: LoaderOptions<N, D>) {
    super(options)
  }

  async load(): Promise<Reply<D>> {
    const { apiname, param, filtered, cacheTimeout, handleResponse } = this.options
    const fields = fieldsOf(param)
    const asked = JSON.stringify(fields)
    const use = (received: Reply<D>) => {
      const reply = handleResponse ? handleResponse(received) : received
      if (reply?.data) [this.data, this.shown] = [reply.data, asked]
      return reply
    }
    const failed = () => filtered && asked !== this.shown && (this.data = null)
    const answer = await this.ask({ apiname, fields, use }, cacheTimeout ?? 0, failed)
    return answer?.reply ?? null
  }

  protected restart() {
    return this.load()
  }

  reset(): void {
    this.forget()
    this.data = null
    this.hooks.onDataChange?.()
  }
}

export function $Loader<N extends ApiName, D = ApiData<N>>(options: LoaderOptions<N, D> | N) {
  const loader = reactive(new Loader<N, D>(typeof options === 'string' ? { apiname: options } : options)) as Loader<N, D>
  loader.follow()
  return loader
}
