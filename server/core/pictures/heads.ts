/*
 * Draws flower heads as SVG fragments that the caller places, scales and wraps in a document. Each
 * function takes a colour and a source of numbers from 0 to 1, and the table at the end finds it
 * by variety. SVG paints later shapes over earlier ones, so the order of the strings is the order
 * of depth. Numbers are taken in a fixed order, so with a seeded source one more call to random
 * changes whatever is drawn after it.
 */
import { shade, type Colour } from './colours'

/** Draws one flower head of radius 50 around the origin. */
type Head = (colour: Colour, random: () => number) => string

/**
 * Turns an angle in radians and a radius into x and y as text with one decimal: angle 0 and radius
 * 24 give "24.0" and "0.0". Callers that calculate with them must convert them back.
 */
const at = (angle: number, radius: number) => [Math.cos(angle) * radius, Math.sin(angle) * radius].map((each) => each.toFixed(1))
const TURN = Math.PI * 2

/** Rings of round petals that close towards the middle. */
const rose: Head = (colour, random) => {
  let svg = ''
  const rings = [
    { count: 7, distance: 24, size: 25, light: 6 },
    { count: 6, distance: 17, size: 21, light: 1 },
    { count: 5, distance: 11, size: 16, light: -4 },
    { count: 4, distance: 6, size: 11, light: -9 },
    { count: 3, distance: 3, size: 7, light: -14 },
  ]
  // The rings run from the outermost to the innermost, so that inner petals cover the feet of
  // outer ones; their falling light darkens the middle.
  for (const { count, distance, size, light } of rings) {
    const start = random() * TURN
    for (let i = 0; i < count; i++) {
      const angle = start + (i / count) * TURN
      const [x, y] = at(angle, distance)
      // Lays the petal's longer axis across the radius: at angle 0 it sits to the right of the
      // middle and is turned by 90 degrees.
      const tilt = ((angle * 180) / Math.PI + 90).toFixed(0)
      svg += `<ellipse cx="${x}" cy="${y}" rx="${size}" ry="${(size * 0.86).toFixed(1)}" transform="rotate(${tilt} ${x} ${y})" fill="${shade(colour, light + random() * 4 - 2)}" stroke="${shade(colour, light - 11)}" stroke-width="0.9"/>`
    }
  }
  return `${svg}<path d="M-4 1a4 4 0 1 1 7 2a6 6 0 0 1-9-1" fill="none" stroke="${shade(colour, -26)}" stroke-width="1.4" stroke-linecap="round"/>`
}

/** Ruffled layers with a saw-tooth edge. */
const carnation: Head = (colour, random) => {
  let svg = ''
  for (let layer = 0; layer < 6; layer++) {
    const radius = 49 - layer * 8
    const teeth = 26 - layer * 2
    const start = random() * TURN
    // Each tooth takes two points, an outer one and one drawn in to 0.86. Layer 0 has 26 teeth, so
    // 52 points make the full turn.
    const points = Array.from({ length: teeth * 2 }, (_, i) =>
      at(start + (i / teeth / 2) * TURN, radius * (i % 2 ? 0.86 : 1) * (0.94 + random() * 0.1)).join(),
    )
    svg += `<polygon points="${points.join(' ')}" fill="${shade(colour, 5 - layer * 4)}" stroke="${shade(colour, -8 - layer * 3)}" stroke-width="0.8" stroke-linejoin="round"/>`
  }
  return svg
}

/** Narrow petals around a middle, in rings. */
const rays =
  (rings: { count: number; length: number; width: number }[], middle: (colour: Colour) => string): Head =>
  (colour, random) => {
    let svg = ''
    rings.forEach(({ count, length, width }, ring) => {
      const start = random() * 360
      for (let i = 0; i < count; i++) {
        // Degrees here, not radians, because the value goes straight into rotate. With 24 petals
        // they stand 15 degrees apart, each moved on by less than 4.
        const turn = (start + (i / count) * 360 + random() * 4).toFixed(1)
        // The ellipse is centred half its length above the origin, so its foot stays in the middle
        // when it is turned: length 49 reaches from 0 to -49.
        svg += `<ellipse cx="0" cy="${-length / 2}" rx="${width}" ry="${length / 2}" transform="rotate(${turn})" fill="${shade(colour, 4 - ring * 5 + random() * 5)}" stroke="${shade(colour, -12 - ring * 4)}" stroke-width="0.6"/>`
      }
    })
    return svg + middle(colour)
  }

const disc = (radius: number, fill: string, ring: string) => () =>
  `<circle r="${radius}" fill="${fill}"/><circle r="${radius * 0.62}" fill="none" stroke="${ring}" stroke-width="2.4" stroke-dasharray="2 2"/>`

/** Six pointed petals with stamens. */
const lily: Head = (colour, random) => {
  let svg = ''
  // Six petals repeat every 60 degrees, so a start below 60 covers every position.
  const start = random() * 60
  for (let i = 0; i < 6; i++) {
    const turn = (start + i * 60).toFixed(0)
    svg += `<g transform="rotate(${turn})"><path d="M0 0C-20-14-15-40 0-50C15-40 20-14 0 0Z" fill="${shade(colour, i % 2 ? -3 : 3)}" stroke="${shade(colour, -14)}" stroke-width="0.8"/><path d="M0-4V-40" stroke="${shade(colour, -16)}" stroke-width="1.2"/></g>`
  }
  for (let i = 0; i < 6; i++) {
    const [x, y] = at(random() * TURN, 14 + random() * 5)
    svg += `<path d="M0 0L${x} ${y}" stroke="#b7c77a" stroke-width="1.2"/><circle cx="${x}" cy="${y}" r="2.2" fill="#9c4a1a"/>`
  }
  return svg
}

/** A cup seen from the side. */
const tulip: Head = (colour) =>
  `<path d="M-27-18C-34 14-20 40 0 40S34 14 27-18L14-2L0-32L-14-2Z" fill="${shade(colour, -6)}"/>` +
  `<path d="M-27-18C-32 12-22 38-2 40C-14 22-14 2-27-18Z" fill="${shade(colour, 4)}"/><path d="M27-18C32 12 22 38 2 40C14 22 14 2 27-18Z" fill="${shade(colour, -1)}"/>` +
  `<path d="M0-36C-17-14-15 24 0 40C15 24 17-14 0-36Z" fill="${shade(colour, 7)}" stroke="${shade(colour, -12)}" stroke-width="0.8"/>`

/** A ball of small four-petalled flowers. */
const hydrangea: Head = (colour, random) => {
  let svg = `<circle r="45" fill="${shade(colour, -16)}"/>`
  for (let i = 0; i < 62; i++) {
    // The square root gives each floret about the same area; an even step in distance would crowd
    // the middle. The first lies about 4 from it, the last about 43.8.
    const distance = 44 * Math.sqrt((i + 0.5) / 62)
    const [x, y] = at(i * 2.39996, distance)
    // Darkens towards the rim to make the ball look round: before the random part, lightness
    // changes by about +9 near the middle and -3 at the edge.
    const tone = shade(colour, 10 - distance / 3.4 + random() * 5, random() * 16 - 8)
    svg += `<g transform="translate(${x} ${y}) rotate(${(random() * 90).toFixed(0)}) scale(1.15)" fill="${tone}" stroke="${shade(colour, -14)}" stroke-width="0.4"><circle cx="-3.4" cy="-3.4" r="4"/><circle cx="3.4" cy="-3.4" r="4"/><circle cx="-3.4" cy="3.4" r="4"/><circle cx="3.4" cy="3.4" r="4"/><circle r="1.2" fill="#fffbe0"/></g>`
  }
  return svg
}

/** A cloud of tiny flowers on thin stems. */
const gypsophila: Head = (colour, random) => {
  // Stems and flowers are gathered apart so that all stems form one path that is painted beneath
  // every flower.
  let stems = ''
  let dots = ''
  for (let i = 0; i < 46; i++) {
    const [x, y] = at(random() * TURN, 50 * Math.sqrt(random()))
    stems += `M0 30Q${(Number(x) / 2).toFixed(1)} 10 ${x} ${y}`
    dots += `<circle cx="${x}" cy="${y}" r="${(2.6 + random() * 2.4).toFixed(1)}" fill="${shade(colour, random() * 8 - 6)}"/>`
  }
  return `<path d="${stems}" fill="none" stroke="#9db58a" stroke-width="0.5"/>${dots}`
}

/** A twig with round leaves in pairs. */
const eucalyptus: Head = (_colour, random) => {
  let svg = `<path d="M0 50Q6 0 0-48" fill="none" stroke="#8a7a5a" stroke-width="2"/>`
  for (let i = 0; i < 8; i++) {
    // Pairs climb from y 40 to -44 while their size falls from 15 to 7.3. The two sides mirror
    // each other, and the given colour is not used.
    const y = 40 - i * 12
    const size = 15 - i * 1.1
    for (const side of [-1, 1]) {
      svg += `<ellipse cx="${side * size * 0.95}" cy="${y}" rx="${size.toFixed(1)}" ry="${(size * 0.74).toFixed(1)}" transform="rotate(${side * -24} 0 ${y})" fill="${shade([150, 18, 56], random() * 12 - 4)}" stroke="${shade([150, 20, 40])}" stroke-width="0.6"/>`
    }
  }
  return svg
}

/**
 * The keys are matched with the first part of a picture's name. Keep rose: the bunch falls back to
 * it for an unknown variety.
 */
export const heads: Record<string, Head> = {
  rose,
  lisianthus: rose,
  carnation,
  lily,
  tulip,
  hydrangea,
  gypsophila,
  eucalyptus,
  gerbera: rays(
    [
      { count: 24, length: 49, width: 5 },
      { count: 20, length: 36, width: 4.4 },
    ],
    disc(10, '#5b3a21', '#e0b34a'),
  ),
  sunflower: rays(
    [
      { count: 22, length: 50, width: 6 },
      { count: 18, length: 45, width: 5 },
    ],
    disc(20, '#4a2d17', '#7a5227'),
  ),
  chrysanthemum: rays(
    [
      { count: 26, length: 49, width: 4.6 },
      { count: 24, length: 41, width: 4.4 },
      { count: 20, length: 32, width: 4 },
      { count: 14, length: 22, width: 3.4 },
    ],
    (colour) => `<circle r="6" fill="${shade(colour, -14)}"/>`,
  ),
}
