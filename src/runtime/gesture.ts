/** Whether the user's last tap is too long ago for the browser to open anything. Not every browser tells. */
export const isTapSpent = (): boolean => navigator.userActivation?.isActive === false

/** ms; a little less than WebKit allows */
const RECENT = 9000
let lastAct = -Infinity

for (const type of ['click', 'keydown'])
  addEventListener(type, ({ isTrusted }) => isTrusted && (lastAct = performance.now()), { capture: true, passive: true })

/** Whether what opens now still counts as the user's own doing in the browser's history. */
export const isTapRecent = (): boolean => !!navigator.userActivation?.isActive || performance.now() - lastAct < RECENT
