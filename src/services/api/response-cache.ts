import type { Actor } from '@/runtime/pages'
import { getStorage, setStorage } from '@/runtime/storage'
import type { ApiResult } from '@/types/contract'
import { ownKey } from './account'
import { callAny, type Body } from './api'

interface Stored {
  res: ApiResult
  time: number
}

interface CachedReply {
  reply: ApiResult | null
  /** only a reply whose `code` is 0 is one */
  ok: boolean
}

function cacheKey(apiname: string, fields: Body): string {
  const items = Object.keys(fields)
    .sort()
    .map((key) => `${key}=${fields[key]}`)
  return `${apiname}?${items.join('&').replace(/[&?/]/g, '')}`
}

/** Calls the server, or answers from storage with a reply that is at most `seconds` old. 0 seconds: no cache. */
export async function callCached(by: Actor, apiname: string, fields: Body, seconds: number): Promise<CachedReply> {
  const key = seconds > 0 && ownKey(cacheKey(apiname, fields))
  if (key) {
    const stored = getStorage<Stored | null>(key)
    if (stored && Date.now() - stored.time <= seconds * 1000) return { reply: stored.res, ok: true }
  }
  const reply = await callAny(by, apiname, fields)
  const ok = reply?.code === 0
  if (key) setStorage(key, ok ? { res: reply, time: Date.now() } : null)
  return { reply, ok }
}
