const FLOWERS = [
  'carnation-pink',
  'tulip-red',
  'lily-white',
  'sunflower-yellow',
  'rose-purple',
  'gerbera-orange',
  'hydrangea-blue',
  'lisianthus-pink',
  'rose-champagne',
  'tulip-yellow',
]

/** The picture of somebody who has given none; the same for the same number. */
export const avatarOf = (origin: string, id: number): string => `${origin}/pictures/${FLOWERS[id % FLOWERS.length]}.webp`

/** The pictures of so many people, at most ten. */
export const avatars = (origin: string, count: number): string[] => FLOWERS.slice(0, count).map((_, at) => avatarOf(origin, at))
