import { pageLink, parseAddress, type Actor } from '@/runtime/pages'
import { $toast } from '@/services/dialogs/dialogs'
import type { MenuAction } from '@/types/kit/menu-action'
import { $goto } from './goto'
import { $commonScan } from './qrcode'
import { $requestSubscribeMessage } from './wechat'

const UNDER_CONSTRUCTION = '/pages/home/blank'
/** no page of its own: it stands for the scanner, and its query for what to scan */
const SCANNER = '/pages/scan/index?'

/**
 * Opens the action's link or runs its function, without waiting for either. False when it has neither: the user is
 * told, or, when `silent`, the caller may do something of its own.
 */
export function $doMenuAction(by: Actor, action: MenuAction, silent = false): boolean {
  $requestSubscribeMessage('message')
  const { title = '', action: run } = action
  const target = action.path || action.url
  if (target) void open(by, target, title)
  else if (typeof run === 'function') void run()
  else {
    if (!silent) void $toast(`未定义动作:${title}`)
    return false
  }
  return true
}

function open(by: Actor, target: string, title: string): Promise<unknown> {
  if (target === UNDER_CONSTRUCTION) return $goto(by, pageLink(target, { title }))
  if (target.includes(SCANNER)) {
    const { types, scene } = parseAddress(target.slice(target.indexOf(SCANNER))).options
    if (types || scene) return $commonScan(by, types ? types.split(',') : undefined, scene || undefined)
  }
  return $goto(by, target)
}

/** The tap on an entry of a list of actions. */
export const $uniPanelTap = (by: Actor, list: MenuAction[] | undefined, index: number): boolean =>
  !!list?.[index] && $doMenuAction(by, list[index])
