import { onBeforeUnmount, onMounted, ref, useTemplateRef, type Ref } from 'vue'

/** The height in px of the element with that `ref`, as it changes: what sticks below a head needs it. */
export function useHeight(name: string): Ref<number> {
  const element = useTemplateRef<HTMLElement>(name)
  const height = ref(0)
  const observer = new ResizeObserver(() => (height.value = element.value?.offsetHeight || height.value))
  onMounted(() => observer.observe(element.value!))
  onBeforeUnmount(() => observer.disconnect())
  return height
}
