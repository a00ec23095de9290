import { nextTick, toRaw, type Ref } from 'vue'
import { afterDrawing } from '@/runtime/drawing'
import { usePage } from '@/runtime/pages'

const topOf = (element: Element) => element.getBoundingClientRect().top

/**
 * Holds the rows that the user looks at when others have come or gone above them. To be called before the new rows are
 * drawn. Rows are known by their objects, which outlast a refresh.
 */
export function useKeptPlace<T>(root: Ref<HTMLElement | undefined>, block: () => number) {
  const page = usePage()

  /** The elements of the drawn rows. A block whose rows are not one element each is passed over. */
  function drawnRows(rows: T[]): { row: T; element: Element }[] {
    const blocks = [...(root.value?.querySelectorAll<HTMLElement>(':scope > [data-block]') ?? [])]
    return blocks.flatMap(({ children, dataset }) => {
      const from = Number(dataset.block) * block()
      const listed = rows.slice(from, from + block())
      return children.length === listed.length ? listed.map((row, at) => ({ row, element: children[at]! })) : []
    })
  }

  return async function keepPlace(before: T[], now: T[]): Promise<void> {
    const { scroller } = page
    if (!page.shown || !scroller?.scrollTop) return
    const standing = new Set(now.map(toRaw))
    const screen = topOf(scroller)
    const held = drawnRows(before).find(({ row, element }) => standing.has(toRaw(row)) && topOf(element) >= screen)
    // who sees the first row sees what comes above it
    if (!held || toRaw(held.row) === toRaw(before[0])) return
    const top = topOf(held.element)
    // else the browser, which knows elements and not rows, would correct it as well
    scroller.style.overflowAnchor = 'none'
    await nextTick()
    const moved = drawnRows(now).find(({ row }) => toRaw(row) === toRaw(held.row))
    if (moved) scroller.scrollTop += topOf(moved.element) - top
    afterDrawing(() => (scroller.style.overflowAnchor = ''))
  }
}
