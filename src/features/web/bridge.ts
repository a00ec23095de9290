/*
 * Answers the messages that a web page sends to the host that shows it. `onPostMessage` passes a
 * message to `doAction`, which finds the action by name, awaits it and turns a failure into null;
 * the result goes back only if the message names a `_cbk`. The page travels along with its
 * message, because its address decides what it may ask for. `call` reaches beyond the listed
 * actions to functions by name.
 */
import { ref } from 'vue'
import { needCode } from '@/runtime/need-code'
import { onUnload } from '@/runtime/pages'
import type { HostedPage } from '@/runtime/web/hosted'
import { appActions, usePageActions, type PageActions } from '@/services/actions/page-actions'
import { $copyToClipboard } from '@/services/device/clipboard'
import { $stopNfc } from '@/services/device/nfc'
import { $ttsSound } from '@/services/device/sounds'
import { appPageOf } from '@/services/navigation/web'
import type { PrintRequest } from '@/services/sheets/print'
import type { BridgeMessage } from '@/types/web/web.api'
import { useClosing } from './closing'
import { isTrusted, replier } from './messages'

type Actions = Record<string, (message: BridgeMessage, page: HostedPage) => unknown>

/**
 * Gives true once a page of the app stands for the address, without waiting for it to open;
 * undefined tells the caller that there is none.
 */
export function changeToUniPage({ openPage }: PageActions, address: unknown): true | undefined {
  const target = appPageOf(address)
  if (!target) return undefined
  void openPage(target)
  return true
}

/** The server cannot tell which page asks, so a page that is not trusted gets nothing without the user's word. */
async function startAppAuth({ $query, $selectData, $send }: PageActions, message: BridgeMessage, page: HostedPage): Promise<unknown> {
  // Read once, so that the check and the question speak of the same host.
  const asker = page.address()
  if (!isTrusted(asker) && !(await $query(`网页 ${new URL(asker).host} 请求获得您的账号授权，是否继续？`))) return null
  const data = (await $send('user/readyWebAppAuth', message))?.data
  // A reply of the type `url` first opens a page for the user to decide on, and the answer from
  // there replaces the data.
  const answer = data?.type === 'url' ? await $selectData<{ auth?: unknown }>(data.url ?? '') : data
  return answer?.auth ?? null
}

/** What a web page can ask of the host that shows it. The two hosts offer some actions apart. */
export function useBridge(full: boolean) {
  const host = usePageActions()
  const { $bleprint, $callapi, $chooseLocation, $scanCode, $startNfc } = host
  const { close, closeAfter } = useClosing()
  const webViewCallBack = replier(full)
  /** prints that wait for the user */
  const printing = ref(0)
  // The message and page that `stopNfc` reports to, kept only when the reading has really started.
  let nfc: { message: BridgeMessage; page: HostedPage } | undefined

  async function startNfc(message: BridgeMessage, page: HostedPage) {
    // Tags arrive later, each through the message's callback; the value returned below only tells
    // whether the reading began.
    const result = await $startNfc((tag) => message._cbk && webViewCallBack(page, message, { type: 'scan', result: tag }))
    if (result) nfc = { message, page }
    return { type: 'start', result }
  }

  function stopNfc(): null {
    if (!nfc) return null
    $stopNfc()
    webViewCallBack(nfc.page, nfc.message, { type: 'stop', result: true })
    return null
  }
  // Leaving the host ends the reading too; if none was started, nothing happens.
  onUnload(stopNfc)

  async function startBlePrint(request?: PrintRequest) {
    // The request comes out of a web page's message, so its type holds no promise at run time.
    if (!request || typeof request !== 'object') return undefined
    printing.value++
    // The count goes down after a failed print as well, otherwise it would never return to 0.
    return $bleprint(request).finally(() => printing.value--)
  }

  function gotoLink({ url, autoclose }: BridgeMessage): null {
    // the link opens also when the host has closed meanwhile
    appActions.$goto(url).catch((error) => console.warn('a link of a web page could not be opened', error))
    // An `autoclose` of 3 is passed on as a delay, 0 closes at once, and without one the host
    // stays open.
    if (Number(autoclose) > 0) closeAfter(Number(autoclose))
    else if (autoclose !== undefined) close()
    return null
  }

  async function call({ func = '', args }: BridgeMessage, page: HostedPage) {
    const refused = { error: `方法错误，请升级APP:${func}`, code: -1 }
    // These three names are refused to every page, whatever its address.
    if (!isTrusted(page.address()) || ['$callapi', '$cacheapi', '$send'].includes(func)) return refused
    // A map finds only what is listed, whereas a plain object would also answer to inherited names
    // such as `toString`.
    const own = new Map<string, unknown>(
      Object.entries({
        changeToUniPage: (address: unknown) => changeToUniPage(host, address),
        // needs the user's tap, which would be over when the other services have been fetched
        $copyToClipboard,
        startBlePrint,
        stopNfc,
        startNfc: (message: BridgeMessage) => startNfc(message, page),
        doAction: (message: BridgeMessage) => doAction(message, page),
        onPostMessage: (message: BridgeMessage) => onPostMessage(message, page),
        webViewCallBack: (message: BridgeMessage, result: unknown) => webViewCallBack(page, message, result),
      }),
    )
    // The functions above take precedence over services of the same name, whose code is fetched
    // only when none of them fits.
    const member = own.get(func) ?? (await needCode(() => import('./services')))?.serviceOf(host, func)
    if (!member) return refused
    try {
      const result = (member as (...args: unknown[]) => unknown)(...(args ?? []))
      // The promise is not awaited, so the catch below would miss its failure.
      if (result instanceof Promise) result.catch((error) => console.warn(`${func} failed`, error))
      // A falsy result, 0 and "" included, is reported as null.
      return { call: func, return: result || null }
    } catch (error) {
      console.warn(`${func} failed`, error)
      // A reply without `return` sets a function that threw apart from one that gave nothing.
      return { call: func }
    }
  }

  const common: Actions = {
    close: () => (close(), null),
    goto: ({ url }) => (changeToUniPage(host, url) ? { status: 'ok' } : null),
    $goto: gotoLink,
    // A failed scan and one without a result both give an empty text.
    scan: async () => (await $scanCode().catch(() => null))?.result ?? '',
    selloc: ({ latitude = 0, longitude = 0 }) => $chooseLocation({ latitude, longitude }),
    startNfc,
    stopNfc,
    tts({ text }) {
      $ttsSound(text).catch((error) => console.warn('a text could not be spoken', error))
      return { text }
    },
  }
  const underTitleBar: Actions = {
    // `apiname` is called in the user's name and its result handed back: with it, any page could call anything
    print: ({ data }, page) => (data?.apiname && !isTrusted(page.address()) ? undefined : startBlePrint(data)),
    authToken: async ({ data }, page) => (isTrusted(page.address()) && (await $callapi('user/getAuthToken', data ?? {}))?.data) || null,
    call,
  }
  const fullScreen: Actions = { startAppAuth: (message, page) => startAppAuth(host, message, page) }
  // The common actions are joined by one of the two sets, never both; an action of the other host
  // gets the reply for an unknown one.
  const actions = new Map(Object.entries({ ...common, ...(full ? fullScreen : underTitleBar) }))

  async function doAction(message: BridgeMessage, page: HostedPage): Promise<unknown> {
    try {
      const action = actions.get(message.action ?? '')
      // The await keeps a rejected action inside this try; returned bare, it would pass the catch
      // by.
      return action ? await action(message, page) : { error: `未知的动作，请升级APP:${message.action}`, code: -1 }
    } catch (error) {
      console.warn('an action of a web page failed', error)
      return null
    }
  }

  async function onPostMessage(message: BridgeMessage, page: HostedPage): Promise<void> {
    const result = await doAction(message, page)
    // Without a `_cbk` the action has run all the same, and only its result is dropped.
    if (message._cbk) webViewCallBack(page, message, result)
  }

  return { onPostMessage, printing, closeAfter }
}
