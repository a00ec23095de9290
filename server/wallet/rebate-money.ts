import { userSlice } from '../core/devices'

/** What a user has earned by buying and may take off the next orders, yuan. */
export const rebateMoney = userSlice(({ user }) => ({ money: user.vipflag ? 186.4 : 0 }))

/** How much of it one order may use. */
export const REBATE_RATE = 0.2
