import type { Connect, Plugin } from 'vite'
import { answer } from './app'

const middleware: Connect.NextHandleFunction = (request, response, next) => {
  answer(request, response).then((answered) => {
    if (!answered) next()
  }, next)
}

/** The stand-in application server, on the port of the development and preview servers. */
export function standIn(): Plugin {
  return {
    name: 'stand-in-server',
    configureServer: (server) => void server.middlewares.use(middleware),
    configurePreviewServer: (server) => void server.middlewares.use(middleware),
  }
}
