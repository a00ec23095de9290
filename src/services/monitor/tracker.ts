import { getStorage, setStorage } from '@/runtime/storage'

type Members = Record<string, unknown>

export interface TrackerConfig {
  url: string
  appid?: string
  storeKey?: string
}

const asRecord = (value: unknown): Members => (value && typeof value === 'object' && !Array.isArray(value) ? (value as Members) : {})

/** Posts events to the tracking endpoint: each once, without waiting for an answer or telling the user. */
export class Tracker {
  appid = ''
  storeKey = 'qxtrack_param'
  url = ''
  /** sent with every event; holds the user's id while one is signed in */
  data: Members = {}
  /** what the endpoint handed back, sent with every event */
  cookie: Members = {}

  constructor(config: TrackerConfig) {
    Object.assign(this, config)
    this.loadStore()
  }

  saveStore(): void {
    setStorage(this.storeKey, { cookie: this.cookie, data: this.data })
  }

  loadStore(): void {
    const stored = asRecord(getStorage(this.storeKey))
    this.cookie = asRecord(stored.cookie)
    this.data = asRecord(stored.data)
  }

  async track(event: string, properties: Members): Promise<void> {
    const body: Members = { data: { $event: event, _appid: this.appid, ...this.data, ...properties } }
    if (Object.keys(this.cookie).length) body.cookie = this.cookie
    try {
      const response = await fetch(`${this.url}?_=${Date.now()}&type=json`, {
        method: 'POST',
        headers: { 'Content-Type': 'application/json' },
        body: JSON.stringify(body),
        priority: 'low',
      })
      const { cookie } = asRecord(await response.json())
      if (!cookie) return
      Object.assign(this.cookie, asRecord(cookie))
      this.saveStore()
    } catch {
      // the event is lost
    }
  }

  login(id: number): void {
    this.data.$uid = String(id)
    this.saveStore()
  }

  logout(): void {
    delete this.data.$uid
    this.saveStore()
  }
}
