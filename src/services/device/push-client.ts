import { APP } from '@/runtime/pages'
import { pushService } from '@/runtime/push'
import { phoneModel, platform } from '@/runtime/system'
import { $callapi } from '@/services/api/api'
import { $getDeviceID } from './device-id'

/** Tells the server how to reach this phone. A browser does not tell the phone's maker or serial number. */
export async function registerClient(): Promise<void> {
  try {
    const phone = { system: platform, vendor: '', model: phoneModel(), uuid: await $getDeviceID(), imei: '' }
    await $callapi(APP, 'user/registerClient', { ...(await pushService()?.client()), ...phone })
  } catch (error) {
    console.error('the push client could not be registered', error)
  }
}
