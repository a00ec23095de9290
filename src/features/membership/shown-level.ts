import { computed, ref, type Ref } from 'vue'

/** The level whose card is looked at: the member's own, also after it has risen, until the user turns to another. */
export function useShownLevel(own: Ref<number>) {
  const chosen = ref<number>()
  return computed({
    get: () => chosen.value ?? own.value,
    // the cards also tell of a turn that a load has brought about
    set: (index) => (chosen.value = index === own.value ? undefined : index),
  })
}
