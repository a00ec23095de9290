import { shallowReactive } from 'vue'
import type { LabelledLine } from '@/types/scan-check/scan-check'

export interface CheckedLine extends LabelledLine {
  /** labels of this line that have been read */
  scannum: number
}

export type Checked<B> = Omit<B, 'items'> & { items: CheckedLine[] }
export type ScanOutcome = 'counted' | 'repeated' | 'unknown'

/** Big orders whose labels are ticked off. A code is found at once, and only its line's `scannum` changes. */
export class Tally<B extends { items: LabelledLine[] }> {
  readonly bigorders: Checked<B>[]
  /** a code may stand on several lines, and counts on each */
  private readonly marks = new Map<string, { used: boolean; lines: CheckedLine[] }>()

  constructor(bigorders: B[] = [], scanned: string[] = []) {
    this.bigorders = bigorders.map((big) => ({ ...big, items: big.items.map((line) => shallowReactive({ ...line, scannum: 0 })) }))
    for (const line of this.lines) {
      for (const code of line.barcodes) this.marks.set(code, { used: false, lines: [...(this.marks.get(code)?.lines ?? []), line] })
    }
    for (const code of scanned) this.tick(code)
  }

  get lines(): CheckedLine[] {
    return this.bigorders.flatMap(({ items }) => items)
  }

  get bundles(): number {
    return this.lines.reduce((sum, { quantity }) => sum + Number(quantity), 0)
  }

  get scanned(): number {
    return this.lines.reduce((sum, { scannum }) => sum + scannum, 0)
  }

  tick(code: string): ScanOutcome {
    if (!this.marks.has(code)) return 'unknown'
    return this.mark(code, true) ? 'counted' : 'repeated'
  }

  untick(code: string): void {
    this.mark(code, false)
  }

  /** The big orders with the lines that are listed: those with a label read, or all while shortages are checked. */
  shown(all: boolean): Checked<B>[] {
    if (all) return this.bigorders
    return this.bigorders.map((big) => ({ ...big, items: big.items.filter(({ scannum }) => scannum) })).filter(({ items }) => items.length)
  }

  private mark(code: string, used: boolean): boolean {
    const mark = this.marks.get(code)
    if (!mark || mark.used === used) return false
    mark.used = used
    for (const line of mark.lines) line.scannum += used ? 1 : -1
    return true
  }
}
