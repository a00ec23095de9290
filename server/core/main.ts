/*
 * Serves HTTP on the given port by passing each request to the shared answer function, and gives
 * the same server to serveBus. A request that answer declines gets 404; one that fails is logged
 * and gets 500.
 */
import { createServer } from 'node:http'
import { networkInterfaces } from 'node:os'
import { answer, serveBus } from './server'

/** The stand-in server alone, open to the local network. */
export function listen(port: number): void {
  const server = createServer((request, response) => {
    answer(request, response).then(
      (answered) => answered || response.writeHead(404).end(),
      (error) => {
        console.error(error)
        response.writeHead(500).end()
      },
    )
  })
  serveBus(server)
  server.listen(port, () => {
    const addresses = Object.values(networkInterfaces())
      .flat()
      .filter((each) => each?.family === 'IPv4')
    for (const each of addresses) console.log(`Stand-in server: http://${each!.address}:${port}`)
  })
}
