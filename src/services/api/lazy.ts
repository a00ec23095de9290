import { APP } from '@/runtime/pages'
import { asList } from '@/services/format/list'
import type { Area, DataDic, Setting } from '@/types/app/reference'
import type { ApiName, ApiRequest } from '@/types/contract'
import { askQuietly, callAny, fieldsOf } from './api'

/** Server data that changes slowly, kept in memory for some time and shared by everybody who asks. What has not come is asked for anew. */
interface LazyEntry {
  key: string
  /** seconds, counted from the start of a load */
  timeout: number
  getter: () => Promise<unknown> | undefined
  /** an empty answer is not kept either */
  required?: boolean
}

interface Held extends LazyEntry {
  data?: Promise<unknown>
  last: number
}

const registry = new Map<string, Held>()
const MINUTES_5 = 300
const DAY = 86_400
const API_KEY = 'LAZY_API_'

/** Registers a value, or replaces it; the next one who asks loads it. */
export function defineLazy({ key, timeout, getter, required }: LazyEntry): void {
  registry.set(key, { key, timeout, getter, required, last: 0 })
}

/** Makes a getter that calls the server in the app's name, as all pages share it: the reply's `data`, through the wrapper where one is given. */
export function apiGetter<N extends ApiName>({
  apiname,
  param,
  wrapper,
}: {
  apiname: N
  param?: ApiRequest<N> | (() => ApiRequest<N>)
  wrapper?: (data: any) => unknown
}): () => Promise<unknown> {
  return async () => {
    const reply = await callAny(APP, apiname, fieldsOf(param))
    if (!reply?.data) return undefined
    return wrapper ? wrapper(reply.data) : reply.data
  }
}

interface LazyValues {
  datadic: DataDic
  setting: Setting
  areasdata: Area[]
  nfcmarks: Record<string, string>
}

export async function getLazyData<K extends string>(key: K): Promise<(K extends keyof LazyValues ? LazyValues[K] : any) | undefined> {
  const entry = registry.get(key)
  if (!entry) throw new Error(`NOT Lazy: ${key}`)
  if (!entry.data || (Date.now() - entry.last) / 1000 >= (entry.timeout || 60)) start(entry)
  return (await entry.data!) as never
}

export const $lazy = getLazyData

function start(entry: Held): void {
  let data: Promise<unknown> | undefined
  try {
    data = entry.getter()
  } catch (error) {
    throw new Error(`Lazy getter error: ${entry.key}, ${(error as Error).message}`)
  }
  if (!data) throw new Error(`Lazy getter error: ${entry.key}`)
  entry.data = data
  entry.last = Date.now()
  const drop = () => {
    if (entry.data === data) entry.data = undefined
  }
  data.then((value) => (value === undefined || (entry.required && isEmpty(value))) && drop(), drop)
}

const isEmpty = (value: unknown) => !value || Object.keys(value).length === 0

/** The `data` of a call without fields, kept like the other values. */
export function getLazyApiData<N extends ApiName>(call: N | { api: N; timeout?: number }): Promise<any> {
  const { api, timeout } = typeof call === 'string' ? { api: call, timeout: 0 } : call
  const key = `${API_KEY}${api.replaceAll('/', '_')}`
  if (!registry.has(key)) defineLazy({ key, timeout: timeout || MINUTES_5, required: true, getter: apiGetter({ apiname: api }) })
  return getLazyData(key)
}

export const $lazyApi = getLazyApiData

/** Any call may answer each user differently; the values that are defined below are the same for all. */
export function forgetLazyApiData(): void {
  for (const key of registry.keys()) if (key.startsWith(API_KEY)) registry.delete(key)
}

export const DICTIONARY_TYPES = [
  'color',
  'level',
  'norm',
  'length',
  'maturity',
  'flaw',
  'feature',
  'unit',
  'evaluation',
  'ceofeedback',
  'deliverytype',
  'logisticstype',
  'packagesize',
  'packagemeasure',
  'frequency',
  'banktype',
  'yearfeetype',
  'shopattribute',
  'shoplogisticstype',
  'scanposition',
  'supbrand',
  'prebrand',
  'prestorebrand',
  'productbrand',
  'seckillbrand',
  'liveroombrand',
  'userbrand',
  'coproductbrand',
  'aftersalereason',
  'regions',
  'bigclassify',
  'storeproductflag',
  'workclassify',
  'userwork',
  'shopevaluation',
  'ppbrand',
]

const byId = <T extends { id: number }>(entries: T[] | null) => Object.fromEntries(asList(entries).map((entry) => [entry.id, entry]))

/** Adds to every type its entries by id, as "<type>_map". */
function withMaps(types: Record<string, { id: number }[]>): object {
  const maps = Object.entries(types).map(([type, entries]) => [`${type}_map`, byId(entries)])
  return { ...types, ...Object.fromEntries(maps) }
}

defineLazy({
  key: 'datadic',
  timeout: MINUTES_5,
  required: true,
  getter: apiGetter({ apiname: 'pre/getDataDicSet', param: { types: DICTIONARY_TYPES.join(',') }, wrapper: withMaps }),
})
defineLazy({
  key: 'classifyList',
  timeout: MINUTES_5,
  getter: apiGetter({ apiname: 'pre/getClassifyList', param: { size: '-1' }, wrapper: (data) => data.items }),
})
defineLazy({
  key: 'classifyData',
  timeout: MINUTES_5,
  getter: async () => {
    const list = await getLazyData('classifyList')
    return list && { list, map: byId(list) }
  },
})
// every tap that is reported asks for them: a failure is no news to the user
defineLazy({ key: 'setting', timeout: MINUTES_5, getter: async () => (await askQuietly(APP, 'pre/getSetting', {}))?.data })
defineLazy({ key: 'areasdata', timeout: DAY, required: true, getter: apiGetter({ apiname: 'pre/getAreasData' }) })
defineLazy({ key: 'nfcmarks', timeout: MINUTES_5, getter: apiGetter({ apiname: 'pre/getNfcVals', param: { vtype: 'mark' } }) })
