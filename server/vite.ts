import type { Connect, Plugin } from 'vite'
import { answer } from './app'
import { serveBus } from './bus'

const middleware: Connect.NextHandleFunction = (request, response, next) => {
  answer(request, response).then((answered) => {
    if (!answered) next()
  }, next)
}

/** The stand-in application server, on the port of the development and preview servers. */
export function standIn(): Plugin {
  return {
    name: 'stand-in-server',
    configureServer({ middlewares, httpServer }) {
      middlewares.use(middleware)
      if (httpServer) serveBus(httpServer)
    },
    configurePreviewServer({ middlewares, httpServer }) {
      middlewares.use(middleware)
      serveBus(httpServer)
    },
  }
}
