import { shallowReactive } from 'vue'
import { parseAddress } from './address'
import { motion, pageRow, reLaunch, switchTab } from './stack'

/** The addresses of the pages that stood below the bottom one before the app was loaded anew. They open again one by one. */
export const earlier = shallowReactive<string[]>([])

/** Opened by a page that waits for its answer. Nobody waits after a reload, or at a step forward. */
export const isForAnswer = (address: string): boolean => !!parseAddress(address).options.selectKey

export function outlivesUser(address: string): boolean {
  const row = pageRow(parseAddress(address).route)
  return !!(row?.tab || row?.userChange)
}

function canStandAlone(address: string): boolean {
  const row = pageRow(parseAddress(address).route)
  return !!row && (!!row.ownWork || !isForAnswer(address))
}

/** Opens an address as the only page. A picker, whose choice would reach nobody, gives way to the page that opened it. */
export function openAlone(address: string): Promise<void> {
  return earlier.length && !canStandAlone(address) ? openAlone(earlier.pop()!) : reLaunch(address)
}

/** The way back from the only page: to the one that stood below it, else home. */
export function leaveOnlyPage(home: string): void {
  if (!earlier.length) return void switchTab(home)
  openAlone(earlier.pop()!).catch(() => switchTab(home))
  motion.value = 'back'
}
