import { beforeEach, expect, test, vi } from 'vitest'
import { $toast } from '@/services/dialogs/dialogs'
import type { GroupMessage } from '@/types/live/relay'
import { unitPage } from '../../../../tests/support/unit-page'
import type { AudioVideo } from './audio-video'
import { createChat, processText } from './chat'
import { createCoHosting } from './co-hosting'
import { getCombinedLines } from './line-layout'
import { useSettings } from './settings'

const group = vi.hoisted(() => ({
  send: vi.fn(),
  joinGroup: vi.fn(),
  updateProfile: async () => {},
  searchGroup: async () => {},
  ready: () => {},
  deliver: (_list: GroupMessage[]) => {},
}))
vi.mock('@/runtime/live/group-client', () => ({
  createGroupClient: (_credentials: unknown, on: { ready: typeof group.ready; messages: typeof group.deliver }) =>
    Object.assign(group, { ready: on.ready, deliver: on.messages }),
}))
vi.mock('@/services/dialogs/dialogs', async (load) => ({ ...(await load<object>()), $msg: vi.fn(), $toast: vi.fn() }))
beforeEach(() => void vi.resetAllMocks())

const { actions } = unitPage({ $query: async () => true })
const user = { id: 1, userId: 'u1', name: '小花', type: 'audience' }
const credentials = { server: '', sdkAppID: 1, userID: 'u1', userSig: '' }
const chatOf = (event = vi.fn()) => createChat({ user, room: { id: 1, roomId: 9001 } }, credentials, { line: vi.fn(), event })

test.each([
  ['小花', '你好', [4.25]],
  ['小花', '花'.repeat(40), [15.25, 15, 12]],
  [undefined, '花'.repeat(40), [15, 15, 10]],
  ['小花', 'a'.repeat(60), [14.85, 8.4]],
  ['花', `${'花'.repeat(13)}，花花`, [15.5, 1]],
  [undefined, `${'a'.repeat(42)}，aa`, [14.95, 0.7]],
  [undefined, '[玫瑰][无]', [2.8]],
  ['花'.repeat(16), '好', [16.25, 1]],
])('the lines of %s: %s', (name, content, widths) => {
  const lines = getCombinedLines(name, content, new Map([['玫瑰', 'rose.png']]))
  expect(lines.map(({ charCount }) => Number(charCount.toFixed(2)))).toEqual(widths)
})

test('an action tag is taken off a text', () =>
  expect(['[action:buy] 买[花] ', ' 你好 '].map(processText)).toEqual([{ type: 'buy', content: '买[花]' }, { content: ' 你好 ' }]))

test.each([
  [[2101], 2, true],
  [[2101, 2101], 2, false],
  [[10017], 1, false],
])('a line that is refused with %s is tried %i times', async (codes, tries, isSent) => {
  group.send.mockResolvedValue(undefined)
  for (const code of codes) group.send.mockRejectedValueOnce({ code })
  const chat = chatOf()
  expect(!!(await chat.sendMessage('你好'))).toBe(isSent)
  expect([group.send.mock.calls.length, chat.danmuData.some(({ content }) => content === '你好')]).toEqual([tries, isSent])
})

test('a viewer who is there before his host enters the chat once that stands', async () => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockReturnValue()
  group.send.mockResolvedValue(undefined)
  group.joinGroup.mockResolvedValue(undefined).mockRejectedValueOnce({ code: 10010 }).mockRejectedValueOnce({ code: 10010 })
  const chat = chatOf()
  group.ready()
  await vi.advanceTimersByTimeAsync(10_000)
  vi.useRealTimers()
  expect([group.joinGroup.mock.calls.length, group.send.mock.calls.length]).toEqual([3, 1])
  expect(chat.danmuData.at(-1)?.content).toBe('进入了房间~')
})

test('an event that comes twice in a row, and one that is no record, are dropped', () => {
  const event = vi.fn()
  chatOf(event)
  const texts = ['{"uuid":"a"}', '{"uuid":"a"}', '{"uuid":"b"}', '{"uuid":"a"}', 'null', '{']
  group.deliver(texts.map((data) => ({ type: 'custom', from: 'u2', role: 'audience', payload: { extension: 'E', data } })))
  expect(event.mock.calls.map(([, data]) => data.uuid)).toEqual(['a', 'b', 'a'])
})

test('only the host opens a microphone, and only that of who is meant', async () => {
  const setMic = vi.fn()
  const mcinfo = { id: 7, userID: 'u7' }
  const { onEventData, askToSpeak } = createCoHosting(actions, {
    user,
    mcinfo,
    setMic,
    ring: vi.fn(),
    chat: { sendEventMessage: async () => true },
  })
  await onEventData('USER_STATE_CHANGE', { id: 7, userID: 'u2', mic: true }, 'u2')
  await onEventData('REQ_USER_MIC', { userId: 'u1', open: true, force: true }, 'u2')
  await onEventData('REQ_USER_MIC', { userId: 'u3', open: true, force: true }, 'u7')
  await onEventData('USER_REQ_MIC_RES', { ok: true }, 'u7')
  await askToSpeak()
  await onEventData('USER_REQ_MIC_RES', { ok: true, userId: 'u1' }, 'u2')
  await onEventData('USER_REQ_MIC_RES', { ok: true, userId: 'u3' }, 'u7')
  expect(setMic).not.toHaveBeenCalled()
  await onEventData('USER_REQ_MIC_RES', { ok: true, userId: 'u1' }, 'u7')
  await onEventData('REQ_USER_MIC', { userId: 'u1', open: false }, 'u7')
  expect(setMic.mock.calls).toEqual([[true], [false]])
})

test('the host is told the answers of those whom she has asked', async () => {
  const host = { id: 7, userId: 'u7', type: 'anchor' }
  const chat = { sendEventMessage: async () => true }
  const { onEventData, toggleMember } = createCoHosting(actions, { user: host, mcinfo: {}, setMic: vi.fn(), ring: vi.fn(), chat })
  await toggleMember(user)
  for (const from of ['u2', 'u1', 'u1']) await onEventData('REQ_USER_MIC_RES', { name: from, ok: true }, from)
  expect(vi.mocked($toast).mock.calls).toEqual([['用户u1同意了你的连麦请求!']])
})

test.each([
  ['single', ['a', 'a']],
  ['random', ['a', 'b']],
  ['no', ['a']],
] as const)('with the loop "%s" the songs are %s', (loop, played) => {
  const music = { playMusic: vi.fn(), pauseMusic: vi.fn(), setVolumes: vi.fn() }
  const av = { engine: () => ({ music, setQuality: vi.fn() }) } as unknown as AudioVideo
  const { setupObj, saveSetup } = useSettings(av, [{ name: 'b', url: 'b', time: 4 }])
  const saved = { ...setupObj, loop, song: { name: 'a', url: 'a', time: 4 } }
  // saving again does not start the song anew
  for (const _time of [1, 2]) saveSetup(saved)
  music.playMusic.mock.calls[0]![1]()
  expect(music.playMusic.mock.calls.map(([url]) => url)).toEqual(played)
})
