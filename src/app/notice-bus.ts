import { BASE_VERSION, platform } from '@/runtime/system'
import { $version, $wxatag } from '@/services/config/config'
import { $getDeviceID } from '@/services/device/device-id'
import { $QXWS, type EventBus } from '@/services/events/event-bus'
import type { Setting } from '@/types/app/reference'
import { handleNotify } from './notices'

let bus: EventBus | undefined

/** Opens the one connection over which the server sends notices, or ends it when the settings name none. */
export function followNoticeBus(eventbus: Setting['eventbus']): void {
  if (!eventbus?.wsurl) {
    bus?.close()
    bus = undefined
  } else if (!bus) {
    const { wsurl, channel, topic } = eventbus
    try {
      bus = $QXWS({ wsurl, channel, autoping: true, subscribe: { [topic]: handleNotify } })
    } catch (error) {
      console.error(`no event bus at "${wsurl}"`, error)
    }
  }
}

/** Tells the server whose phone this is; for nobody, it forgets the last user. */
export async function attachUser(id: number): Promise<void> {
  if (!bus) return
  const deviceid = await $getDeviceID()
  const client = { version: $version, platform: $wxatag, system: platform, base: BASE_VERSION }
  try {
    bus.attach({ ...client, deviceid, user_id: id || null, _client: deviceid })
  } catch {
    // between two connections; the next one tells it
  }
}
