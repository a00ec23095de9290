// @vitest-environment node
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { busMethods, listeners, publish, serveBus } from '../../../server/core/bus'
import { $QXWS, type EventBus } from './event-bus'

/** The client against the real bus of the stand-in server. Timers are the test's, the network is real. */
let server: Server
/**
 * Zero lets the system pick a free port on the first `listen`; the picked one is then kept, so a
 * restarted server is found at the address the client already holds.
 */
let port = 0
let bus: EventBus | undefined
const heard: unknown[] = []

const listen = () =>
  new Promise<void>((resolve) => {
    server = createServer()
    serveBus(server)
    server.listen(port, () => {
      port = (server.address() as AddressInfo).port
      resolve()
    })
  })

/**
 * `setImmediate` is not among the faked timers, so these turns let real network traffic proceed
 * while the test's clock stands still.
 */
const turn = () => new Promise((resolve) => setImmediate(resolve))
const turns = async (count = 300) => {
  while (count--) await turn()
}
/**
 * Bounded by turns, not by time, since the clock is faked; a condition that never holds fails with
 * its own source text as the message.
 */
async function until(condition: () => unknown): Promise<void> {
  for (let i = 0; i < 50_000 && !condition(); i++) await turn()
  expect(condition(), String(condition)).toBeTruthy()
}

const clients = () => listeners('app', 'notice')
const drop = () => clients().forEach(({ socket }) => socket.terminate())
const connect = () =>
  (bus = $QXWS({ wsurl: `ws://localhost:${port}/bus/`, channel: 'app', autoping: true, subscribe: { notice: (data) => heard.push(data) } }))

beforeEach(async () => {
  vi.stubGlobal('WebSocket', WebSocket)
  vi.stubGlobal('document', new EventTarget())
  // `Date` is faked along with the timers because the bus compares due times from `Date.now()`
  // when it plans a reconnect.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] })
  heard.length = 0
  port = 0
  await listen()
})

afterEach(async () => {
  bus?.close()
  // The listeners are shared by all tests, so a client left over here would be counted by the next
  // one.
  await until(() => !clients().length)
  server.close()
  vi.useRealTimers()
})

test('a cut connection comes back after 3 s and tells the server everything again', async () => {
  const client = connect()
  client.attach({ a: 1 })
  await until(() => clients()[0]?.attached.a === 1)
  client.attach({ b: 2 })
  await until(() => clients()[0]!.attached.b === 2)

  const lost = vi.fn()
  // The cut follows in the same turn, so no reply can get in between; the waiting call has to end
  // with null.
  client.callapi('never', {}, undefined, lost)
  drop()
  await until(() => client.ws.isclose)
  expect(lost.mock.calls).toEqual([[null]])
  // The throw comes after the data was merged into `attachdata`, which is why `c` still reaches
  // the server with the next connection.
  expect(() => client.attach({ c: 3 })).toThrow('websocket closed')

  vi.advanceTimersByTime(2999)
  await turns()
  expect(clients()).toHaveLength(0)
  vi.advanceTimersByTime(1)
  await until(() => clients()[0]?.attached.c === 3)
  expect(clients().map(({ attached }) => attached)).toEqual([{ a: 1, b: 2, c: 3 }])
  publish('app', 'notice', 'again')
  await until(() => heard.length)
  expect(heard).toEqual(['again'])
})

test('a server that restarts is tried again 30 s after an attempt that failed', async () => {
  const answer = vi.fn()
  connect()
  await until(() => clients().length)
  // Closing the server only stops new connections; the one already upgraded lives on until `drop`
  // cuts it.
  server.close()
  drop()
  await until(() => bus!.ws.isclose)
  const first = bus!.ws
  vi.advanceTimersByTime(3000)
  expect(bus!.ws).not.toBe(first)
  const refused = bus!.ws
  bus!.callapi('lost', {}, answer)
  // The refusal must arrive before the server is back, or this attempt might succeed. The clock
  // rests meanwhile, so the 30 s count from the attempt itself.
  await turns(3000)
  await listen()
  vi.advanceTimersByTime(29_000)
  expect(bus!.ws).toBe(refused)
  vi.advanceTimersByTime(1000)
  await until(() => clients().length)
  // Without a `fail` handler the lost call is reported to `ok` as null, and only once.
  expect(answer.mock.calls).toEqual([[null]])
})

test('a call that is never answered fails in time; a line that has died unseen is replaced', async () => {
  const client = connect()
  busMethods.app = { never: () => new Promise(() => {}) }
  const failed = vi.fn()
  await until(() => clients().length)
  const first = client.ws
  client.callapi('never', {}, undefined, failed)
  await turns()
  // The message comes after the call went out, so the line has shown life: when the call runs out
  // of time, only the call fails and the connection stays.
  publish('app', 'notice', 'alive')
  await until(() => heard.length)
  vi.advanceTimersByTime(10_000)
  expect(failed.mock.calls).toEqual([[null]])
  expect([client.ws, client.ws.isopen]).toEqual([first, true])

  // the other side hears nothing more, and does not say so
  const { socket } = clients()[0]!
  socket.pause()
  client.callapi('echo', {}, undefined, failed)
  vi.advanceTimersByTime(10_000)
  expect(failed.mock.calls).toEqual([[null], [null]])
  // These are the 3 s the bus waits after a close before it connects anew.
  vi.advanceTimersByTime(3000)
  await until(() => client.ws !== first && client.ws.isopen)
  // The paused socket still stands on the server's side, and `afterEach` waits until no client is
  // left.
  socket.terminate()
})

test('nothing reconnects after close, and what was sent too early is sent in order', async () => {
  const client = connect()
  const answers: unknown[] = []
  busMethods.app = { echo: (data) => ({ code: data < 3 ? 0 : 7, data }) }
  // The connection is not open yet, so the three frames wait in the queue. The third reply has
  // code 7, which counts as a refusal and goes to the second handler.
  for (const data of [1, 2, 3])
    client.callapi(
      'echo',
      data,
      (reply) => answers.push(reply?.data),
      (reply) => answers.push(reply?.code),
    )
  await until(() => answers.length === 3)
  expect(answers).toEqual([1, 2, 7])

  drop()
  await until(() => client.ws.isclose)
  // A reconnect is already pending from the drop, and `close` has to cancel it; 120 s outlast both
  // the 3 s and the 30 s delay.
  client.close()
  const last = client.ws
  vi.advanceTimersByTime(120_000)
  expect(client.ws).toBe(last)
})

test('the line is kept up by a ping every 50 to 54 s', async () => {
  const client = connect()
  await until(() => client.ws.isopen)
  const sent = vi.spyOn(client.ws.ws, 'ask')
  vi.advanceTimersByTime(49_999)
  expect(sent).not.toHaveBeenCalled()
  // That makes 54 s in all, the longest period possible, while a second ping is due after 100 s at
  // the earliest.
  vi.advanceTimersByTime(4001)
  expect(sent.mock.calls).toEqual([['ping']])
})
