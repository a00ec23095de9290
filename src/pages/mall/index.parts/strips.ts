import { ref } from 'vue'

const DOWN = 6
const UP = 20

/** Whether the strips above the list stand open: a drag down brings them back, a drag up puts them away. */
export function useStrips() {
  const showTop = ref(true)
  let start = 0

  function touchstart(event: TouchEvent): void {
    start = event.touches[0]?.clientY ?? 0
  }

  function touchend(event: TouchEvent): void {
    const moved = (event.changedTouches[0]?.clientY ?? start) - start
    if (moved > DOWN) showTop.value = true
    else if (moved < -UP) showTop.value = false
  }

  return { showTop, touches: { touchstart, touchend } }
}
