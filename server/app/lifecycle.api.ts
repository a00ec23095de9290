import { $compareVersion } from '../../src/services/format/version'
import type { UpdateInfo } from '../../src/types/app/lifecycle.api'
import { marketSlice } from '../core/devices'
import { handle } from '../core/handlers'
import { steerings } from '../core/steer'

const release = marketSlice((): { newest: UpdateInfo } => ({ newest: {} }))

handle({
  'pre/checkUpdateV2': ({ _version }, { device }) => {
    const { newest } = release(device)
    return newest.version && $compareVersion(newest.version, _version) > 0 ? newest : {}
  },
  // nobody reads these here: the stand-in server reaches its phones over the event bus, and pays no referrers
  'user/registerClient': () => ({}),
  'user/setPromoteUser': () => ({}),
})

/** publishes a version of the app for the device */
steerings.release = (device, newest: UpdateInfo) => {
  release(device).newest = newest
}
