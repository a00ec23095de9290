/*
 * Offers two sets of stickers for the chat, drawn faces and flower pictures, and serves the faces
 * as SVG. facesets() gives each face an address by its position in the drawings, and the route
 * finds it by the same position.
 */
import type { FaceSet } from '../../src/types/chat/chat'
import { serveFiles } from '../core/files'

const EYES = '<path d="M11 12v2M21 12v2"/>'
/**
 * The order is part of the addresses: a face put in the middle would shift all after it, so new
 * ones belong at the end.
 */
const drawings: Record<string, string> = {
  微笑: `${EYES}<path d="M10 20q6 6 12 0"/>`,
  大笑: '<path d="M8 13q3-4 6 0M18 13q3-4 6 0"/><path d="M9 18h14a7 7 0 0 1-14 0z" fill="#fff"/>',
  眨眼: '<path d="M11 12v2M19 13h5M10 20q6 6 12 0"/>',
  惊讶: `${EYES}<circle cx="16" cy="22" r="3"/>`,
  难过: `${EYES}<path d="M11 23q5-5 10 0"/>`,
  无语: '<path d="M8 13h5M19 13h5M11 22h10"/>',
}
const flowers = { 玫瑰: 'rose-red', 郁金香: 'tulip-yellow', 绣球: 'hydrangea-blue', 百合: 'lily-white' }

/**
 * The first sticker is the icon of its set, so a set must not be empty.
 */
export const facesets = (origin: string): FaceSet[] =>
  [
    Object.keys(drawings).map((title, at) => ({ title, url: `${origin}/faces/${at}.svg` })),
    Object.entries(flowers).map(([title, picture]) => ({ title, url: `${origin}/pictures/${picture}.webp` })),
  ].map((faces) => ({ icon: faces[0]!.url, faces }))

serveFiles(/^\/faces\/\d+\.svg$/, ({ pathname }, response) => {
  // The route guarantees a number. One beyond the drawings gives a face without features.
  const features = Object.values(drawings)[Number(/\d+/.exec(pathname))] ?? ''
  response
    .setHeader('Content-Type', 'image/svg+xml')
    .end(
      '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 32 32"><circle cx="16" cy="16" r="15" fill="#ffd44f"/>' +
        `<g fill="none" stroke="#6b4500" stroke-width="2" stroke-linecap="round" stroke-linejoin="round">${features}</g></svg>`,
    )
})
