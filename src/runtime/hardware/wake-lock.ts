/** Keeps the screen on while the work runs, where the browser allows it. */
export async function withScreenOn<T>(work: () => Promise<T>): Promise<T> {
  const lock = navigator.wakeLock?.request('screen').catch(() => undefined)
  try {
    return await work()
  } finally {
    void lock?.then((held) => held?.release())
  }
}
