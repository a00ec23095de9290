/** What a page wants to see of its products, and which taps lead somewhere. */
export interface RowLook {
  canGotoSupplier?: boolean
  /** "select": check boxes take the place of the buy control; any other text: no buy control */
  selectType?: string
  /** name of the page's site; on "home" the grade stands beside the name */
  pageSite?: string
  /** shows the supplier's age */
  showAge?: boolean
  /** customer service on the rows of the platform's own shop */
  showSelfKF?: boolean
  /** rating and invoice mark in place of the reviews button */
  showSatisfaction?: boolean
}
