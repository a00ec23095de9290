/** The styles that have come beside the start of the app (`build/page-head.ts`). */
const started = () => document.querySelector<HTMLLinkElement>('link[data-start][rel=stylesheet]')

/** Puts them in force. */
export async function applyStyles(): Promise<void> {
  const link = started()
  if (!link) return
  if (!link.sheet) await new Promise((resolve) => link.addEventListener('load', resolve, { once: true }))
  link.media = 'all'
}

let all: Promise<void> | undefined

/** The first page may start with the few styles that it needs itself. Whatever else is drawn waits for all. */
export const stylesOfPage = (page: string): Promise<void> => (started()?.dataset.page === page ? Promise.resolve() : allStyles())

export function allStyles(): Promise<void> {
  all ??= fetchAll()
  all.catch(() => (all = undefined))
  return all
}

/** Where the first ones stand, before those of the pages, which have the last word. */
async function fetchAll(): Promise<void> {
  const first = started()
  if (!first?.dataset.all) return
  const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', crossOrigin: '', href: first.dataset.all })
  try {
    await new Promise((resolve, reject) => {
      Object.assign(link, { onload: resolve, onerror: () => reject(new Error(`no styles: ${link.href}`)) })
      first.after(link)
    })
    first.remove()
  } catch (error) {
    link.remove()
    throw error
  }
}
