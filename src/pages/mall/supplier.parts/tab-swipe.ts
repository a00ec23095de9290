import { ref, type Ref } from 'vue'

/** px that a finger goes before it has a direction, and before it turns the tab */
const DECIDED = 10
const TURNED = 60

/** Tabs that a drag sideways turns. `dx` is how far the current one is dragged towards the next. */
export function useTabSwipe(tab: Ref<number>, count: number) {
  const dx = ref(0)
  let start = { x: 0, y: 0 }
  let isSideways: boolean | undefined

  function touchstart({ touches: [finger] }: TouchEvent): void {
    start = { x: finger?.clientX ?? 0, y: finger?.clientY ?? 0 }
    isSideways = undefined
  }

  function touchmove({ touches: [finger] }: TouchEvent): void {
    if (!finger) return
    const [x, y] = [start.x - finger.clientX, start.y - finger.clientY]
    if (Math.hypot(x, y) > DECIDED) isSideways ??= Math.abs(x) > Math.abs(y)
    const next = tab.value + Math.sign(x)
    dx.value = isSideways && next >= 0 && next < count ? Math.trunc(x) : 0
  }

  function touchend(): void {
    if (Math.abs(dx.value) > TURNED) tab.value += Math.sign(dx.value)
    dx.value = 0
  }

  return { dx, touches: { touchstart, touchmove, touchend, touchcancel: () => (dx.value = 0) } }
}
