/** What a page asks the user to pay. */
export interface PayForm {
  /** yuan; a number is paid with two decimals, a text as it stands */
  money: number | string
  title?: string
  /** purpose code: what the server creates when the payment is done */
  payfor: string
  /** what belongs to the purpose; `datajson` is the same as JSON text and goes before it */
  data?: object
  datajson?: string
  /** takes the wallet's balance first */
  balance?: boolean
  detail?: string
  extitle?: string
  /** offers the pay type of this key only */
  typekey?: string
  /** the page where the buyer finds what he has paid for */
  result?: string
  /** the page stands for this purchase alone, and gives way once that is paid */
  once?: boolean
  /** what is bought, where `data` does not tell it from the next purchase; it stays on the device */
  goods?: object
  /** tells the purchase from every other of the same data and amount, also after a reload; it stays on the device */
  purchase?: string
}
