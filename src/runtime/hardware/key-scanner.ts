/** A hand-held scanner is a keyboard that types faster than any hand, and ends with Enter. */
const LONGEST_GAP = 50
const SHORTEST_CODE = 2

const listeners = new Set<(code: string) => void>()
let typed = ''
let lastAt = 0
/** the field that had the focus when the keys began, and what stood in it */
let before: { field: HTMLInputElement | HTMLTextAreaElement; value: string } | undefined

function onKey(event: KeyboardEvent): void {
  if (event.repeat || (event.key !== 'Enter' && event.key?.length !== 1)) return
  if (!typed || event.timeStamp - lastAt >= LONGEST_GAP) begin(event.target)
  lastAt = event.timeStamp
  if (event.key !== 'Enter') return void (typed += event.key)
  const code = typed
  typed = ''
  if (code.length < SHORTEST_CODE) return
  // this Enter must not press the button that happens to have the focus
  event.preventDefault()
  event.stopPropagation()
  restoreField()
  for (const listener of [...listeners]) listener(code)
}

function begin(target: EventTarget | null): void {
  typed = ''
  before = target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement ? { field: target, value: target.value } : undefined
}

function restoreField(): void {
  if (!before || before.field.value === before.value) return
  before.field.value = before.value
  before.field.dispatchEvent(new Event('input', { bubbles: true }))
}

/** Hears every scan until the returned function is called. */
export function listenToScanner(listener: (code: string) => void): () => void {
  listeners.add(listener)
  addEventListener('keydown', onKey, true)
  return () => {
    listeners.delete(listener)
    if (!listeners.size) removeEventListener('keydown', onKey, true)
  }
}
