import { nextTick, watch, type Ref } from 'vue'

/**
 * What a load or a refusal puts into a field while the user is in it is marked, as at the focus: it gives way to the next
 * key, and is not typed on. A 5 that comes back into an emptied field makes no 512 of 12.
 */
export function markReplaced(field: Readonly<Ref<HTMLInputElement | null>>, text: () => unknown): void {
  watch(text, async () => {
    const before = field.value?.value
    await nextTick()
    if (document.activeElement === field.value && field.value?.value !== before) field.value?.select()
  })
}
