import { APP } from '@/runtime/pages'
import { noteCall } from './changes'
import { BUYER, VIP } from './subjects'

/** Notes that another user buys from now on, or that goods go to another zone: what pages show of them is brought up to date. */
export const noteBuyer = (): void => noteCall(APP, BUYER)(true)

/** The same for a buyer who has become a VIP: also the order is priced anew that he has become one for. */
export const noteVip = (): void => noteCall(APP, VIP)(true)
