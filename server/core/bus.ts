import type { IncomingMessage, Server } from 'node:http'
import type { Http2SecureServer } from 'node:http2'
import type { Duplex } from 'node:stream'
import { WebSocketServer, type WebSocket } from 'ws'
import type { ApiResult } from '../../src/types/contract'

/** A client on the event bus: where it is, what it listens to and what it told of itself. */
export interface Connection {
  cid: number
  channel: string
  tags: Set<string>
  attached: Record<string, any>
  /** what its last frame carried as `_token` */
  token?: string
  socket: WebSocket
}

type Method = (data: any, connection: Connection) => ApiResult | Promise<ApiResult>

/** Calls that a channel answers, by channel and name. */
export const busMethods: Record<string, Record<string, Method>> = {}

/** Channels on which what a client sends is passed on to nobody. */
export const serverSpeaksAlone = new Set<string>()

const PATH = /^\/(?:bus|ws)\/([\w-]+)(?:\?|$)/
const connections = new Set<Connection>()
const sockets = new WebSocketServer({ noServer: true })
let lastId = 0

/** Sends a message to everybody on a channel who listens to the tag; tells how many that are. */
export function publish(channel: string, tag: string, data: unknown): number {
  const hearing = listeners(channel, tag)
  for (const { socket } of hearing) socket.send(JSON.stringify({ type: 'data', tag, data }))
  return hearing.length
}

export const listeners = (channel: string, tag: string): Connection[] =>
  [...connections].filter((each) => each.channel === channel && each.tags.has(tag))

/** Serves the event bus on the port of an HTTP server, under "/bus/<channel>" and "/ws/<channel>". Other sockets are left to who else serves some. */
export function serveBus(server: Server | Http2SecureServer): void {
  server.on('upgrade', (request: IncomingMessage, stream: Duplex, head: Buffer) => {
    const channel = PATH.exec(request.url ?? '')?.[1]
    if (channel) sockets.handleUpgrade(request, stream, head, (socket) => welcome(socket, channel))
    else if (server.listenerCount('upgrade') === 1) stream.destroy()
  })
}

function welcome(socket: WebSocket, channel: string): void {
  const connection: Connection = { cid: ++lastId, channel, tags: new Set(), attached: {}, socket }
  connections.add(connection)
  socket.on('close', () => connections.delete(connection))
  socket.on('error', () => socket.terminate())
  socket.on('message', (message) => {
    const text = String(message)
    if (text === 'ping') socket.send('pong')
    else receive(connection, text).catch((error) => console.error('[bus] a frame failed', text, error))
  })
}

async function receive(connection: Connection, text: string): Promise<void> {
  const { type, tag = 'default', data, _seq, _token, channel } = JSON.parse(text)
  connection.token = _token
  const reply = (frame: object) => connection.socket.send(JSON.stringify(frame))
  if (type === 'subscribe') {
    connection.tags.add(tag)
    reply({ type, tag, data: { cid: connection.cid } })
  } else if (type === 'data' && !serverSpeaksAlone.has(connection.channel)) publish(connection.channel, tag, data)
  else if (type === 'method') {
    const method = busMethods[connection.channel]?.[tag]
    const result = method ? await method(data, connection) : { code: 404, msg: `没有接口 ${tag}` }
    if (_seq) reply({ type, _seq, data: result })
  } else if (type === 'command' && tag === 'attach') Object.assign(connection.attached, data)
  else if (type === 'command' && tag === 'change') connection.channel = channel
}
