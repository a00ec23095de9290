import type { ApiData, ApiRequest, ApiResult, CommonFields, FullApiName, PagedResult } from '../../src/types/contract'
import type { Account } from './accounts'
import { now } from './clock'
import type { Device } from './devices'

export interface Context {
  device: Device
  /** the origin under which the caller reaches the server */
  origin: string
}

type Handler<N extends FullApiName> = (
  request: ApiRequest<N> & CommonFields,
  context: Context,
) => ApiData<N> | Answer<ApiData<N>> | Promise<ApiData<N> | Answer<ApiData<N>>>

/** Answers to API names; request and data are those of the contract. */
type Handlers = { [N in FullApiName]?: Handler<N> }

type AnyHandler = (request: Record<string, unknown>, context: Context) => unknown

export const handlers = new Map<string, AnyHandler>()

/** Enters answers to API names. Each name has one. */
export function handle(answers: Handlers): void {
  for (const [name, handler] of Object.entries(answers) as [string, AnyHandler][]) {
    if (handlers.has(name)) throw new Error(`two handlers for "${name}"`)
    handlers.set(name, handler)
  }
}

/** A whole reply, for where `code` 0 and `data` are not enough. */
export class Answer<D = unknown> {
  constructor(readonly result: ApiResult<D>) {}
}

/** Thrown by a handler to refuse a request. */
export class Refusal extends Error {
  constructor(
    readonly msg: string,
    readonly code = 1,
    readonly more: ApiResult = {},
  ) {
    super(msg)
  }
}

/** The signed-in user; a visitor is asked to sign in. */
export function signedIn({ device }: Context): Account {
  if (!device.account) throw new Refusal('请先登录', 2001)
  return device.account
}

/** The asked page of a list. */
export function paged<T>(all: T[], { page = 1, size = 10 }: { page?: number; size?: number }): PagedResult<T> {
  if (Number(size) < 0) return { items: all, start: 0, total: all.length }
  const start = (Math.max(1, Number(page)) - 1) * Number(size)
  return { items: all.slice(start, start + Number(size)), start, total: all.length }
}

/** A moment as records carry it; `daysAgo` may be a fraction, or negative for the future. */
export function timeValue(at: number | Date): { timestamp: number; date: string } {
  const date = new Date(at)
  const two = (value: number) => String(value).padStart(2, '0')
  return {
    timestamp: Math.floor(date.getTime() / 1000),
    date: `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`,
  }
}

export const DAY = 86_400_000
export const daysAgo = (days: number) => timeValue(now() - days * DAY)
