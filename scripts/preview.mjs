import { mkdtempSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { root } from './setup.mjs'

/** Builds the client into a folder of its own and serves it with the stand-in server, on any free port. */
export async function servePreview() {
  const { build, preview } = await import('vite')
  const outDir = mkdtempSync(join(root, 'node_modules', '.preview-'))
  const options = { logLevel: 'error', build: { outDir, emptyOutDir: true } }
  await build(options)
  const server = await preview({ ...options, preview: { port: 0 } })
  return {
    url: `http://localhost:${server.httpServer.address().port}/`,
    async close() {
      await server.close()
      rmSync(outDir, { recursive: true, force: true })
    },
  }
}
