/*
 * Draws a menu icon as an SVG, with its sign taken from the Phosphor set, and passes it to
 * sendPicture, which sends it as WebP at most 144 px wide.
 */
import { icons } from '@iconify-json/ph'
import { serveFiles, type FileHandler } from '../files'
import { sendPicture } from '../raster'

/** A white sign on a coloured disc, for menus: "/icons/storefront.webp?colour=10bc56". */
const drawIcon: FileHandler = (url, response) => {
  const name = /\/icons\/([\w-]+)/.exec(url.pathname)?.[1] ?? ''
  // Only six hex digits are accepted, since the value is written straight into the markup;
  // anything else gives the default colour.
  const colour = /^[\da-f]{6}$/i.exec(url.searchParams.get('colour') ?? '')?.[0] ?? '10bc56'
  const { body } = icons.icons[`${name}-fill`] ?? icons.icons['flower-fill']!
  return sendPicture(
    response,
    url,
    (width) =>
      `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${width}" viewBox="0 0 96 96"><defs><linearGradient id="b" y2="1"><stop stop-color="#${colour}" stop-opacity=".78"/><stop offset="1" stop-color="#${colour}"/></linearGradient></defs>` +
      `<circle cx="48" cy="48" r="46" fill="#fff"/><circle cx="48" cy="48" r="46" fill="url(#b)"/><svg x="22" y="22" width="52" height="52" viewBox="0 0 256 256" color="#fff">${body}</svg></svg>`,
    144,
  )
}

serveFiles(/^\/icons\//, drawIcon)
