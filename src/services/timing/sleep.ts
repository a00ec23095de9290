/*
 * Waits by a timer whose promise goes through `forPage`.
 */
import { forPage } from '@/runtime/pages/acting'

export const $sleep = (ms: number): Promise<void> => forPage(new Promise((resolve) => setTimeout(resolve, ms)))
