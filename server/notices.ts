import { randomUUID } from 'node:crypto'
import { listeners, publish } from './bus'
import { steerings } from './steer'
import { slice, type World } from './world'

const CHANNEL = 'app'

/** Each device hears notices under a name of its own. */
const topicOf = slice(() => `notice-${randomUUID()}`)

/** Where the device of this world hears its notices; for the platform settings. */
export const eventbusOf = (world: World, origin: string) => ({
  wsurl: `${origin.replace(/^http/, 'ws')}/bus/`,
  channel: CHANNEL,
  topic: topicOf(world),
})

export const notify = (world: World, notice: object): number => publish(CHANNEL, topicOf(world), notice)

Object.assign(steerings, {
  /** sends the device a notice; answers how many connections heard it */
  notice: notify,
  /** what the device's connections have told of themselves */
  busClients: (world: World) => listeners(CHANNEL, topicOf(world)).map(({ cid, attached }) => ({ cid, attached })),
  /** cuts the device's connections */
  cutBus: (world: World) => listeners(CHANNEL, topicOf(world)).forEach(({ socket }) => socket.terminate()),
})
