import { AsyncLocalStorage } from 'node:async_hooks'
import type { Market } from './devices'

const current = new AsyncLocalStorage<Market>()

/** Runs the work for one request, by the clock of its market. */
export const inMarket = <T>(market: Market, work: () => T): T => current.run(market, work)

/** The time in ms, in the market whose request is being answered; tests can set it. */
export const now = (): number => Date.now() + (current.getStore()?.clockOffset ?? 0)
