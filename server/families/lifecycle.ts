import { $compareVersion } from '../../src/services/version'
import type { UpdateInfo } from '../../src/types/api/lifecycle'
import type { Family } from '../family'
import { steerings } from '../steer'
import { slice } from '../world'

const release = slice((): { newest: UpdateInfo } => ({ newest: {} }))

export const lifecycle: Family = {
  'pre/checkUpdateV2': ({ _version }, { world }) => {
    const { newest } = release(world)
    return newest.version && $compareVersion(newest.version, _version) > 0 ? newest : {}
  },
  // nobody reads these here: the stand-in server reaches its phones over the event bus, and pays no referrers
  'user/registerClient': () => ({}),
  'user/setPromoteUser': () => ({}),
}

/** publishes a version of the app for the device */
steerings.release = (world, newest: UpdateInfo) => {
  release(world).newest = newest
}
