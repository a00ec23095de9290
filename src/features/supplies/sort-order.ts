/** The order after a tap on a key: the best sellers, but the lowest price and distance first; then the other way; then none. */
export function nextOrder(current: string, key: string): string {
  const turns = key === 'sales' ? [`-${key}`, key] : [key, `-${key}`]
  return turns[turns.indexOf(current) + 1] ?? ''
}
