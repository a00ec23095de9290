let player: HTMLAudioElement | undefined

const GESTURES = ['click', 'keydown']

/**
 * Most sounds come with a reply of the server, and an iPhone only lets a player sound that has once been loaded within
 * the user's gesture. So the first tap or key does that.
 */
export function readySound(): void {
  function ready({ isTrusted }: Event): void {
    if (!isTrusted) return
    for (const gesture of GESTURES) removeEventListener(gesture, ready, true)
    player ??= new Audio()
    if (player.paused) player.load()
  }
  for (const gesture of GESTURES) addEventListener(gesture, ready, true)
}

/** Plays an address. There is one player: a new sound takes the place of the one that plays. */
export function playSound(address: string): void {
  player ??= new Audio()
  player.src = address
  player.play().catch((error: Error) => {
    // a newer sound ended this one
    if (error.name !== 'AbortError') console.warn(`the sound did not play: ${error.message}`)
  })
}

/** The phone's media volume from 0 to 1. A browser does not tell it. */
export async function mediaVolume(): Promise<number | undefined> {
  return undefined
}
