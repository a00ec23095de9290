/*
 * Starts Vite's development server, open to the network, once packages are installed and component
 * types are written.
 */
import { declareComponents, installPackages } from './setup.mjs'

installPackages()
declareComponents()
const { createServer } = await import('vite')
const server = await createServer({ server: { host: true, port: Number(process.env.PORT) || 5173 } })
await server.listen()
console.log('\n  Vandoro, with its stand-in server:\n')
server.printUrls()
