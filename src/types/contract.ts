/** What every call of the application server answers. */
export interface ApiResult<D = unknown> {
  /** 0 or absent on success */
  code?: number
  msg?: string
  data?: D
  /** a question to ask before the server goes on */
  query?: string
  /** sent along with the same request when the question is answered yes */
  value?: Record<string, unknown>
  /** what to open when the question is answered yes and there is no `value` */
  goto?: string
  url?: string
  path?: string
  /** the row of the purchase list that was refused */
  cid?: number | string
}

export interface PagedResult<T> {
  items: T[]
  start: number
  total: number
}

/** Every list is asked for with these. */
export interface PageRequest {
  /** from 1 */
  page?: number
  /** -1 asks for all */
  size?: number
}

export interface Call<Request, Data> {
  request: Request
  data: Data
}

/**
 * Request and reply of every API name, family and all. Each subject adds its own names in its "*.api.ts" files
 * (`Call` and the other types of this file are known there without an import):
 *
 *     declare module '../contract' {
 *       interface ApiContract {
 *         'news/getList': Call<NewsListRequest, PagedResult<News>>
 *       }
 *     }
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface ApiContract {}

export type FullApiName = keyof ApiContract & string

type MainName<N extends string> = N extends `main/${infer Short}` ? Short : never

/** A name of the family "main" may go without it. */
export type ApiName = FullApiName | MainName<FullApiName>

type Entry<N> = N extends FullApiName
  ? ApiContract[N]
  : `main/${N & string}` extends FullApiName
    ? ApiContract[`main/${N & string}`]
    : never

export type ApiRequest<N extends ApiName> = Entry<N> extends { request: infer Request } ? Request : never
export type ApiData<N extends ApiName> = Entry<N> extends { data: infer Data } ? Data : never

/** Sent with every request. */
export interface CommonFields {
  _version: string
  _platform: string
  _base: string
  _system: string
  _zrid?: number
  _token?: string
}
