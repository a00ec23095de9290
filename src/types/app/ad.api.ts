import type { MenuAction } from '../kit/menu-action'

/** One picture of an ad and what a tap on it opens. */
export interface AdCell extends MenuAction {
  key?: string
  image?: string | null
  /** the cell is a carousel of these */
  slide?: AdCell[] | null
}

/** Cells beside each other, or arranged as `define` says. Lengths, colours and backgrounds are CSS values. */
export interface AdRow {
  key?: string
  hide?: boolean
  define?: string
  height?: string
  margintop?: string
  bg?: string
  radius?: 'r1' | 'r2' | 'r3' | 'rf' | (string & {})
  border?: 'border' | (string & {})
  cellmargin?: string
  cellpadding?: string
  cellbg?: string
  titledisplay?: 'show' | (string & {})
  titlealign?: string
  titlesize?: string
  titlemargin?: string
  titlewidth?: string
  titlecolor?: string
  titlebg?: string
  cells?: AdCell[] | null
}

/** What the operators compose for one place of the app. */
export interface AdLayout {
  id?: number
  key?: string
  title?: string
  /** what a share says of it */
  intro?: string
  image?: string
  bg?: string
  rows?: AdRow[] | null
}

declare module '../contract' {
  interface ApiContract {
    'pre/getADLayout': Call<{ key: string; zrid?: number }, AdLayout>
  }
}
