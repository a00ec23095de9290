import { userSlice } from '../core/devices'

/** The ids of others' big orders whose bundles a user has been invited to check; an accepted "scanorder" grant adds one. */
export const invitedToScan = userSlice(() => new Set<number>())
