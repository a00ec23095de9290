import type { DicEntry } from '../app/reference'

/** Who runs the business, and where. */
export interface Particulars {
  name?: string
  phone?: string
  idcard?: string
  areanames?: string
  address?: string
  worktype_id?: number
  area_id?: number
  /** WGS-84 */
  longitude?: number
  latitude?: number
  /** keeps the address as a delivery address too */
  addaddress?: boolean
}

export type PictureKey = 'storeimages' | 'suimages' | 'licenceimages' | 'idcardimgf' | 'idcardimgb'

/** The pictures, and what the licence says. */
export type Proofs = Partial<Record<PictureKey | 'storename' | 'socialcredit', string>>

export const CERTIFIED = 10
export const FAILED = -1
export const FIRST_PASSED = 1
export const FIRST_REJECTED = -2

/** A store's certification with its two reviews. */
export interface Certification extends Particulars, Proofs {
  /** none before the first step is saved */
  id?: number
  /** 0 while it is filled in or under review */
  status?: number
  /** of the first review; 0 while it waits */
  initstatus?: number
  status_text?: string
  initstatus_text?: string
  initresult?: string
  initimage?: string
  result?: string
  resultimage?: string
  area?: { name?: string } | null
  worktype?: DicEntry | null
  choosework?: DicEntry[]
  defaultwork?: number
  /** why it cannot back a consent yet */
  _tips?: string
}

declare module '../contract' {
  interface ApiContract {
    'user/getRealNameInfo': Call<object, Certification>
    'user/saveRealNameInfo': Call<Particulars & Proofs, Certification>
    'user/recognizeBusinessLicense': Call<{ imgurl: string }, { data?: { name?: string; reg_num?: string } }>
  }
}
