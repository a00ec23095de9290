import { fetchFrame, type Frame } from '@/runtime/frames'

const RETRY = 1000
const KEPT_ARRIVALS = 30

export const isLive = (src: string): boolean => src.includes('.live')

/** ms until the next frame: as the camera asks, within bounds. */
export const delayOf = (asked: number, inDetail: boolean): number => Math.max(Math.min(asked || 500, 5000), inDetail ? 20 : 30_000)

/** Polls a camera frame by frame, and counts how many come in a second. */
export class FrameFeed {
  picture = ''
  /** frames a second, once known */
  rate: number | null = null
  private running = false
  private timer: ReturnType<typeof setTimeout> | undefined
  private tag: string | null = null
  private arrivals: number[] = []
  private ratedAt = 0

  constructor(
    private readonly src: string,
    private readonly inDetail: boolean,
  ) {}

  /** Fetches a frame now, and goes on from there. */
  async fetch(): Promise<void> {
    if (!isLive(this.src)) return
    this.running = true
    const frame = await fetchFrame(`${this.src}${this.src.includes('?') ? '&' : '?'}_t=${Date.now()}`)
    if (!this.running) return
    if (frame) this.show(frame)
    clearTimeout(this.timer)
    this.timer = setTimeout(() => void this.fetch(), frame ? delayOf(frame.next, this.inDetail) : RETRY)
    this.updateRate()
  }

  stop(): void {
    this.running = false
    clearTimeout(this.timer)
  }

  private show({ picture, tag }: Frame): void {
    if (!tag || tag === this.tag) return
    this.picture = picture
    this.tag = tag
    this.arrivals = [...this.arrivals, Date.now()].slice(-KEPT_ARRIVALS)
  }

  private updateRate(): void {
    const [now, count] = [Date.now(), this.arrivals.length]
    if (count <= 2 || now - this.ratedAt < 1000) return
    const isStalled = now - this.arrivals.at(-1)! > 1500 * count
    // the first time only starts the clock
    if (this.ratedAt) this.rate = isStalled ? 0 : (1000 * count) / (now - this.arrivals[0]!)
    this.ratedAt = now
  }
}
