import { readFileSync } from 'node:fs'
import { serveFiles } from '../core/files'
import { sendBytes } from '../media/uploads'

/** Upright videos of the drawn flowers, by the name of their picture. */
export const CLIPS = ['rose-pink', 'sunflower-yellow', 'hydrangea-blue', 'tulip-pink']

const files = new Map(CLIPS.map((name) => [name, readFileSync(new URL(`./clips/${name}.webm`, import.meta.url))]))

serveFiles(/^\/clips\//, ({ pathname, search }, response, request) => {
  const name = /^\/clips\/([\w-]+)/.exec(pathname)?.[1] ?? ''
  const bytes = files.get(name)
  if (!bytes) response.writeHead(404).end()
  // a still is asked for by its moment, or as a picture in one of the sizes
  else if (search.startsWith('?vframe/')) response.writeHead(302, { Location: `/pictures/${name}.webp?w=540&h=960` }).end()
  else sendBytes(response, request, { type: 'video/webm', bytes })
})
