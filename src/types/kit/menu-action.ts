/** A button, a line of a sheet or a cell of an ad: what it says and what it does. */
export interface MenuAction {
  title?: string
  /** colour of the text */
  color?: string
  /** any link that `$goto` opens; `path` goes before `url` */
  path?: string | null
  url?: string | null
  /** runs when there is no link */
  action?: (() => unknown) | null
  [key: string]: unknown
}
