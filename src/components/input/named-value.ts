import { computed, useAttrs } from 'vue'

/**
 * The attributes of a button that shows a value: to screen readers it is called as its host calls it, and by what it
 * shows. `shown` is empty where the host draws the value, and names it too.
 */
export function useNamedValue(shown: () => string) {
  const attrs = useAttrs() as Record<string, string | undefined>
  return computed(() => {
    const { id, 'aria-label': label, 'aria-labelledby': labels } = attrs
    return {
      ...attrs,
      'aria-label': label && label !== shown() ? `${label} ${shown()}`.trim() : label,
      'aria-labelledby': labels && id ? `${labels} ${id}` : labels,
    }
  })
}
