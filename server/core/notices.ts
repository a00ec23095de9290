import { randomUUID } from 'node:crypto'
import { listeners, publish } from './bus'
import { deviceSlice, type Device } from './devices'
import { steerings } from './steer'

const CHANNEL = 'app'

/** Each device hears notices under a name of its own. */
const topicOf = deviceSlice(() => `notice-${randomUUID()}`)

/** Where the device hears its notices; for the platform settings. */
export const eventbusOf = (device: Device, origin: string) => ({
  wsurl: `${origin.replace(/^http/, 'ws')}/bus/`,
  channel: CHANNEL,
  topic: topicOf(device),
})

export const notify = (device: Device, notice: object): number => publish(CHANNEL, topicOf(device), notice)

/** Sends a notice to every device of the market on which that user is signed in. */
export function notifyUser(device: Device, userId: number, notice: object): void {
  for (const each of device.market.devices) if (each.account?.id === userId) notify(each, notice)
}

Object.assign(steerings, {
  /** sends the device a notice; answers how many connections heard it */
  notice: notify,
  /** what the device's connections have told of themselves */
  busClients: (device: Device) => listeners(CHANNEL, topicOf(device)).map(({ cid, attached }) => ({ cid, attached })),
  /** cuts the device's connections */
  cutBus: (device: Device) => listeners(CHANNEL, topicOf(device)).forEach(({ socket }) => socket.terminate()),
})
