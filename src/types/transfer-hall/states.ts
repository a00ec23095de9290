/** of a transfer order */
export const [UNPAID, WAITING, GRABBED, DELIVERED, FINISHED, CANCELLED] = [0, 1, 10, 100, 1000, -1]

/** of an offer */
export const [OFFER_OPEN, OFFER_ACCEPTED, OFFER_VOID] = [0, 10, 100]

export const [FIXED_PRICE, OFFERS_ALLOWED] = [1, 10]

/** the tab "all" has none */
export const STATUS_OF_TAB: Record<string, number | undefined> = {
  waitting: WAITING,
  accepted: GRABBED,
  delivered: DELIVERED,
  finished: FINISHED,
  canceled: CANCELLED,
}
