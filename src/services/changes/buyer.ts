import { APP } from '@/runtime/pages'
import { noteCall } from './changes'
import { BUYER } from './subjects'

/** Notes that another user buys from now on, one who has become a VIP, or that goods go to another zone: what pages show of them is brought up to date. */
export const noteBuyer = (): void => noteCall(APP, BUYER)(true)
