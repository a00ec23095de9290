/** Whether the app was led to inside one of its own pages, which gives way to it. */
export const isFramedByItself = (): boolean => !isFramedByStranger() && !!frameElement?.closest('#app')

/** Whether a page of another origin stands around the app, at any depth. It could lay a decoy over the app's buttons. */
export function isFramedByStranger(): boolean {
  try {
    for (let view: Window = window; view !== view.parent; view = view.parent) if (view.parent.origin !== origin) return true
    return false
  } catch {
    return true
  }
}
