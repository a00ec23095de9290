/** Something that can play an animated cover. */
export interface AnimatedCard {
  stop: () => void
}

let playing: AnimatedCard | null = null

/** One animated cover plays at a time in the whole app: a card that begins to play ends the one before. */
export const gifManager = {
  setCurrentPlaying(card: AnimatedCard): void {
    if (playing !== card) playing?.stop()
    playing = card
  },
  clearCurrentPlaying(card: AnimatedCard): void {
    if (playing === card) playing = null
  },
}
