import { expect, test, vi } from 'vitest'
import { $decodeData, $encodeData } from '@/services/format/encode'
import { fragmentWith, isTrusted, replier } from './messages'

test.each([
  ['https://a.cn/shop', true],
  ['https://a.cn/shop/x?y#z', true],
  ['https://b.cn/anything', true],
  ['https://a.cn/shopx', false],
  ['https://a.cn/shop/../admin', false],
  ['https://b.cn.evil.cn/', false],
  ['https://b.cn@evil.cn/', false],
  ['https://b.cn:8443/', false],
  ['http://b.cn/', false],
  ['blob:https://b.cn/1', false],
])('%s is trusted: %s', (address, trusted) => {
  expect(isTrusted(address, ['https://a.cn/shop', 'https://b.cn'])).toBe(trusted)
})

// Each row ends with all that stands before the reply. In the third, a=1 and b=2 stay while the
// earlier __res_p goes; in the fourth only the part between the first two # signs counts.
test.each([
  ['https://a.cn/p?x=1', undefined, '#?'],
  ['https://a.cn/#/list', undefined, '#/list?'],
  ['https://a.cn/#/list?a=1&__res_p=old&b=2', undefined, '#/list?a=1&b=2&'],
  ['https://a.cn/#one#two', undefined, '#one?'],
  ['https://a.cn/#one', '#/mine?k=1', '#/mine?k=1&'],
  ['https://a.cn/', '.evil.cn/', '#.evil.cn/?'],
])('a reply to %s with _hash %s follows %s', (address, asked, before) => {
  expect(fragmentWith({ res: '花' }, address, asked)).toBe(`${before}__res_p=${$encodeData({ res: '花' })}`)
})

// _i counts only replies by fragment: b gets 1 after another fragment, but 0 after a call.
test.each([true, false])('replies are numbered; a function is called only where the host does so (%s), never a text run', async (full) => {
  vi.spyOn(console, 'warn').mockReturnValue()
  const got: unknown[] = []
  const page = {
    address: () => 'https://a.cn/',
    showFragment: async (fragment: string) => void got.push($decodeData(fragment.split('__res_p=')[1]!)),
    call: (name: string, text: string) => void got.push([name, $decodeData(text)]),
  }
  const reply = replier(full)
  reply(page, { _cbk: 'alert(1);a_cbk2_' }, 0)
  reply(page, { _cbk: 'a_cbk2_1' }, 1)
  reply(page, { _cbk: 'b' }, undefined)
  await vi.waitFor(() => expect(got).toHaveLength(2))
  expect(got).toEqual([full ? ['a_cbk2_1', { res: 1 }] : { _cbk: 'a_cbk2_1', _i: 0, res: 1 }, { _cbk: 'b', _i: full ? 0 : 1 }])
})
