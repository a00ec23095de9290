const FACES = ['carnation-pink', 'tulip-red', 'lily-white', 'sunflower-yellow']

/** A picture for a user who has not set one. */
export const avatarOf = (origin: string, id: number): string => `${origin}/pictures/${FACES[id % FACES.length]}.webp`
