let player: HTMLAudioElement | undefined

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
