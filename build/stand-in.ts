import { fileURLToPath } from 'node:url'
import { runnerImport, type Plugin, type PreviewServer, type ViteDevServer } from 'vite'
import type * as Server from '../server/core/server'

async function attach({ middlewares, httpServer }: ViteDevServer | PreviewServer): Promise<void> {
  // unit tests run without a port
  if (!httpServer) return
  const { module } = await runnerImport<typeof Server>(fileURLToPath(new URL('../server/core/server.ts', import.meta.url)))
  middlewares.use((request, response, next) => {
    module.answer(request, response).then((answered) => {
      if (!answered) next()
    }, next)
  })
  module.serveBus(httpServer)
}

/** The stand-in application server, on the port of the development and preview servers. */
export const standIn = (): Plugin => ({ name: 'stand-in-server', configureServer: attach, configurePreviewServer: attach })
