const DURATION = 240

const ways: [position: string, to: Keyframe][] = [
  ['bottom', { translate: '0 100%' }],
  ['top', { translate: '0 -100%' }],
  ['left', { translate: '-100% 0' }],
  ['right', { translate: '100% 0' }],
]
const FADED: Keyframe = { opacity: 0 }

/**
 * For a panel whose owner takes it off the page while it is open: called before that, the result afterwards. What was
 * drawn then slides or fades away as after closing, out of reach of taps and readers.
 */
export function letGo(panel: HTMLElement, frame: HTMLElement): () => void {
  const scrolled = [panel, ...panel.querySelectorAll('*')].filter((each) => each.scrollTop).map((each) => [each, each.scrollTop] as const)
  const overlay = panel.previousElementSibling
  const way = ways.find(([position]) => panel.classList.contains(`van-popup--${position}`))?.[1] ?? FADED

  return () => {
    if (!frame.isConnected || matchMedia('(prefers-reduced-motion: reduce)').matches) return
    if (overlay?.classList.contains('van-overlay')) leave(overlay as HTMLElement, FADED, frame)
    leave(panel, way, frame)
    for (const [element, top] of scrolled) element.scrollTop = top
  }
}

function leave(element: HTMLElement, to: Keyframe, frame: HTMLElement): void {
  element.inert = true
  element.ariaHidden = 'true'
  element.style.pointerEvents = 'none'
  frame.append(element)
  const remove = () => element.remove()
  element.animate([to], { duration: DURATION, easing: 'ease-in', fill: 'forwards' }).finished.then(remove, remove)
}
