/*
 * Runs the TypeScript server through Vite, on PORT or else 8787.
 */
import { installPackages } from './setup.mjs'

installPackages()
const { runnerImport } = await import('vite')
const { module } = await runnerImport('./server/core/main.ts')
module.listen(Number(process.env.PORT) || 8787)
