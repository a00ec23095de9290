import { once } from 'node:events'
import { createServer, request, type IncomingMessage, type ServerResponse } from 'node:http'
import { connect, type AddressInfo, type Socket } from 'node:net'
import { pipeline, type Duplex } from 'node:stream'

const visited = new Set<string>()

/**
 * Stands between one phone and the server, on a port of its own: to the browser that is a site that it has never seen,
 * so the start is cold. WebDriver can neither run a script before the page's nor fail a request; this does both.
 */
export class Gateway {
  /** runs first in the app's document */
  script = ''
  /** requests for these addresses fail as without a network */
  failing?: RegExp
  private readonly sockets = new Set<Socket>()
  private readonly server = createServer((asked, answer) => void this.pass(asked, answer))
    .on('upgrade', (asked, socket) => this.passSocket(asked, socket))
    .on('connection', (socket) => this.sockets.add(socket))

  constructor(private readonly target: URL) {}

  get origin(): string {
    return `http://localhost:${(this.server.address() as AddressInfo).port}/`
  }

  /** The system may hand out a port again, whose files and storage the browser still has. */
  async open(): Promise<void> {
    await once(this.server.listen(0), 'listening')
    if (!visited.has(this.origin)) return void visited.add(this.origin)
    await once(this.server.close(), 'close')
    await this.open()
  }

  close(): void {
    this.server.close()
    for (const socket of this.sockets) socket.destroy()
  }

  private async pass(asked: IncomingMessage, answer: ServerResponse): Promise<void> {
    const { url = '/', method, headers } = asked
    const drop = () => void answer.destroy()
    if (this.failing?.test(url)) return drop()
    if (url === '/') return this.passDocument(answer).catch(drop)
    const onward = request(this.target, { path: url, method, headers, agent: false }, (reply) =>
      pipeline(reply, answer.writeHead(reply.statusCode!, reply.headers), () => {}),
    )
    asked.pipe(onward.on('error', drop))
  }

  private async passDocument(answer: ServerResponse): Promise<void> {
    const html = await (await fetch(this.target)).text()
    answer.writeHead(200, { 'Content-Type': 'text/html; charset=utf-8', 'Cache-Control': 'no-cache' })
    answer.end(html.replace('<head>', () => `<head><script>${this.script}</script>`))
  }

  private passSocket({ url, headers }: IncomingMessage, socket: Duplex): void {
    const onward = connect(Number(this.target.port), this.target.hostname)
    const lines = Object.entries(headers).map(([name, value]) => `${name}: ${value}\r\n`)
    onward.write(`GET ${url} HTTP/1.1\r\n${lines.join('')}\r\n`)
    pipeline(socket, onward, socket, () => {})
  }
}
