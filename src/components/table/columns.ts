/** A column of `qx-table`. */
export interface Column {
  /** the field of a row that it shows, and the name of the slot that draws its cells otherwise */
  key: string
  title: string
  /** figures stand right, under one another */
  figure?: boolean
  center?: boolean
  /** its least width in px; a text that is longer then breaks into lines */
  width?: number
}
