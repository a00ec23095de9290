/** ms that the first page has for itself once it is drawn */
const ITS_TIME = 1200

let settle: () => void

/** Ends when the first page has its contents: what it does not begin with is fetched from then on. */
export const firstPageSettled = new Promise<void>((resolve) => (settle = resolve))

/** Called when a page is drawn; only the first counts. */
export const settleFirstPage = (): unknown => setTimeout(settle, ITS_TIME)
