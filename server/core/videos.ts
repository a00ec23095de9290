import { readFileSync } from 'node:fs'
import { sendBytes } from '../media/uploads'
import { serveFiles, type FileHandler } from './files'

const bunch = readFileSync(new URL('./videos/bunch.webm', import.meta.url))

/** A grower's video of a bunch of red roses, under any name; its still is the drawn picture. */
const playVideo: FileHandler = ({ search }, response, request) => {
  if (search.startsWith('?vframe/')) response.writeHead(302, { Location: '/pictures/rose-red.webp?w=750&h=750' }).end()
  else sendBytes(response, request, { type: 'video/webm', bytes: bunch })
}

serveFiles(/^\/videos\//, playVideo)
