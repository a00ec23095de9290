import type { TimeValue } from '../account/user'

/** What a health score is made of, each with its full mark. */
export const FULL_MARKS = {
  productquality: 40,
  usercomment: 15,
  qualityinspection: 3,
  productimages: 2,
  deliverytime: 15,
  productsales: 10,
  socialscore: 30,
}

export type Dimension = keyof typeof FULL_MARKS
export type Scores = Record<Dimension | 'score', number>
export type ScoreGenreItem = Scores & { created?: TimeValue }

export interface SupplierScoreGenre extends Scores {
  /** oldest first */
  items?: ScoreGenreItem[] | null
  updated?: TimeValue
  /** a bonus, or below 0 a deduction, that counts from tomorrow */
  addscore?: number
  remark?: string
  addvalidates?: TimeValue | null
}

export interface StockRow {
  id: number
  name: string
  attribute_text?: string
  /** what the supplier really holds, by its own record */
  realstock: number
  /** the same, as it is edited */
  changestock: number | string
  /** on sale */
  stock: number
  datesales?: number
  status: number
}

export interface Period {
  /** "today", "last7", "last30" or "diy" */
  datekey: string
  startdate?: string
  enddate?: string
}

export interface SellerSales {
  id: number
  name: string
  quantity?: number
}

export interface SellerSalesDetail {
  supplier?: { id: number; showname?: string }
  statis?: { count: number; quantity: number }
  items?: { name: string; attr?: string; quantity: number }[] | null
}

declare module '../contract' {
  interface ApiContract {
    'sup/getSupplierScoreGenre': Call<{ size: number; enddate?: string }, SupplierScoreGenre>
    'sup/getSalesRecord': Call<
      { keyword?: string; startdate: string; optionValue: string; calculate: boolean },
      { items?: StockRow[] | null; notice?: string }
    >
    'sup/changeRealStock': Call<{ items: Pick<StockRow, 'id' | 'changestock'>[] }, unknown>
    'user/getSupplierStatis': Call<PageRequest & Period, PagedResult<SellerSales>>
    'user/getSupplierStatisDetail': Call<Period & { supid: number }, SellerSalesDetail>
  }
}
