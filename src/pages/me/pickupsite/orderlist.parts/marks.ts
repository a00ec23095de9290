import { reactive } from 'vue'

/** A flag on records, kept beside them: it outlives a card that is scrolled far away, and goes with a reloaded list. */
function recordFlag() {
  const flagged = reactive(new WeakSet<object>())
  return { has: (record: object) => flagged.has(record), toggle: (record: object) => void (flagged.delete(record) || flagged.add(record)) }
}

export const folded = recordFlag()
export const highlighted = recordFlag()
