/** Puts the app's own styles in force, which have come beside its code (`build/page-head.ts`). */
export async function applyStyles(): Promise<void> {
  for (const link of document.querySelectorAll<HTMLLinkElement>('link[data-start][media=print]')) {
    if (!link.sheet) await new Promise((resolve) => link.addEventListener('load', resolve, { once: true }))
    link.media = 'all'
  }
}
