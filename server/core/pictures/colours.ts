/** Hue, saturation and lightness of a flower's petals. */
export type Colour = [hue: number, saturation: number, lightness: number]

export const colours: Record<string, Colour> = {
  red: [350, 78, 42],
  pink: [342, 76, 78],
  white: [48, 38, 94],
  yellow: [46, 92, 62],
  purple: [278, 42, 62],
  champagne: [30, 58, 80],
  orange: [20, 88, 60],
  blue: [218, 56, 70],
  green: [96, 34, 62],
}

/**
 * Lightness stays within 8 to 98: white at 94 with 7 more gives 98, not 101. Hue is not wrapped;
 * CSS takes 370 degrees as 10.
 */
export const shade = ([hue, saturation, lightness]: Colour, lighter = 0, turn = 0): string =>
  `hsl(${hue + turn} ${saturation}% ${Math.max(8, Math.min(98, lightness + lighter)).toFixed(0)}%)`
