/*
 * Checks which one of four mocked outlets a menu action reaches and with what arguments, and
 * whether $doMenuAction reports that it ran something. The real address parsing stays in play, so
 * the scanner cases also cover how a query becomes scan arguments.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { APP } from '@/runtime/pages'
import { $toast } from '@/services/dialogs/dialogs'
import type { MenuAction } from '@/types/kit/menu-action'
import { $goto } from './goto'
import { $doMenuAction } from './menu-action'
import { $commonScan } from './qrcode'

vi.mock('@/services/dialogs/dialogs', () => ({ $toast: vi.fn() }))
vi.mock('./goto', () => ({ $goto: vi.fn() }))
vi.mock('./qrcode', () => ({ $commonScan: vi.fn() }))
vi.mock('./wechat', () => ({ $requestSubscribeMessage: vi.fn() }))

const action = vi.fn()
const parts = { $toast, $goto, $commonScan, action }

beforeEach(() => void vi.clearAllMocks())

// The rows show the order of choice: path, then url, then the function, with an empty path
// counting as none. A scanner address with neither types nor scene is opened like any other link.
test.each<[MenuAction, boolean, keyof typeof parts | '', unknown[]]>([
  [{ path: '/pages/a', url: '/pages/b', action }, true, '$goto', [APP, '/pages/a']],
  [{ path: '', url: 'tel:1', action }, true, '$goto', [APP, 'tel:1']],
  [{ title: '拍卖&直播', url: '/pages/home/blank' }, true, '$goto', [APP, `/pages/home/blank?title=${encodeURIComponent('拍卖&直播')}`]],
  [{ url: '/pages/scan/index?types=product,supplier&scene=returnid' }, true, '$commonScan', [APP, ['product', 'supplier'], 'returnid']],
  [{ url: '/pages/scan/index?scene=fast_order' }, true, '$commonScan', [APP, undefined, 'fast_order']],
  [{ url: '/pages/scan/index?a=1' }, true, '$goto', [APP, '/pages/scan/index?a=1']],
  [{ action }, true, 'action', []],
  [{ title: '领取' }, false, '$toast', ['未定义动作:领取']],
])('%j', (given, ran, part, args) => {
  expect($doMenuAction(APP, given)).toBe(ran)
  // The named outlet must have exactly one call, and the others none, so an action that did two
  // things would fail.
  for (const [name, mock] of Object.entries(parts)) expect(vi.mocked(mock).mock.calls, name).toEqual(name === part ? [args] : [])
})

test("an action without a target is the caller's own when silent", () => {
  expect($doMenuAction(APP, { title: '取消' }, true)).toBe(false)
  expect($toast).not.toHaveBeenCalled()
})
