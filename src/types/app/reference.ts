/** One entry of the data dictionary: records store the id, pages show the value. */
export interface DicEntry {
  id: number
  value: string
  key?: string
}

/** Each type as a list, and by id under its name followed by "_map". */
export type DataDic = { [type: `${string}_map`]: Record<number, DicEntry> | undefined } & Record<string, DicEntry[] | any>

/** The platform settings. */
export interface Setting {
  /** configuration of the analytics tracker */
  qxtrack?: { url: string; appid?: string; storeKey?: string }
  eventbus?: { wsurl: string; channel: string; topic: string }
  arbitration_phones?: Record<string, string>
  video_enable?: boolean
  rebate?: boolean
  uniphonelogin?: boolean
}

/** A node of the region tree. */
export interface Area {
  id: number
  name: string
  sub?: Area[]
}

/** A goods category. */
export interface Classify {
  id: number
  name: string
  [key: string]: unknown
}
