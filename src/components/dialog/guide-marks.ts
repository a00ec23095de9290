import type { CSSProperties } from 'vue'

export interface Mark {
  text: string
  /** the lit place */
  spotlight: CSSProperties
  /** where the text stands */
  place: CSSProperties
  /** the text stands above the element, its button above the text */
  above: boolean
}

/** an element as wide as this has its text centred, px */
const WIDE = 300
/** one that begins further right than this has its text at its right edge, of the page's width */
const RIGHT_SIDE = 400 / 750

/** Scrolls the marked element of a step into view and tells how to show it; nothing when there is none. */
export function findMark(scroller: HTMLElement, step: number): Mark | undefined {
  const element = scroller.querySelector<HTMLElement>(`#guide-container #guide_${step}`)
  if (!element) return undefined
  showWhole(element, scroller)

  const page = scroller.parentElement!.getBoundingClientRect()
  const box = element.getBoundingClientRect()
  const left = box.left - page.left
  const top = box.top - page.top
  const above = top > page.height / 2
  return {
    text: element.dataset.guideText ?? '',
    spotlight: px({ left, top, width: box.width, height: box.height }, { borderRadius: getComputedStyle(element).borderRadius }),
    place: {
      ...(above ? px({ bottom: page.height - top + 10 }) : px({ top: top + box.height + 5 })),
      ...beside(left, box.width, page.width),
    },
    above,
  }
}

function showWhole(element: HTMLElement, scroller: HTMLElement): void {
  const view = scroller.getBoundingClientRect()
  if (element.getBoundingClientRect().top < view.top) scroller.scrollTop = 0
  const { bottom, height } = element.getBoundingClientRect()
  if (bottom > view.bottom && height < view.height) scroller.scrollTop += bottom - view.bottom + 10
}

function beside(left: number, width: number, pageWidth: number): CSSProperties {
  if (width > WIDE) return px({ left, width }, { textAlign: 'center', alignItems: 'center' })
  if (left > pageWidth * RIGHT_SIDE)
    return px({ left: 10, right: pageWidth - left - width }, { textAlign: 'right', alignItems: 'flex-end' })
  return px({ left, right: 10 }, { alignItems: 'flex-start' })
}

const px = (lengths: Record<string, number>, more: CSSProperties = {}): CSSProperties => ({
  ...Object.fromEntries(Object.entries(lengths).map(([name, length]) => [name, `${length}px`])),
  ...more,
})
