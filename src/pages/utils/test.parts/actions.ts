/*
 * Builds two maps from button label to function, one for services and one for dialogs and
 * components. Both share the text ref that the caller passes in: some buttons read their input
 * from it, others write their answer to it. Answers that do not go there are shown in a dialog or
 * toast, or logged to the console, and logOutline reduces a sensitive one to its keys or its type
 * first.
 */
import type { Ref } from 'vue'
import { askForUsbDevice, findUsbDevice, usbDevices } from '@/runtime/hardware/usb'
import { requestPayment } from '@/runtime/payment'
import { usePageActions, type PageActions } from '@/services/actions/page-actions'
import { $apiurl } from '@/services/config/config'
import { $stopNfc } from '@/services/device/nfc'
import { $vibrateShort } from '@/services/device/vibrate'
import { $msg, $toast } from '@/services/dialogs/dialogs'
import { $comparer, $uuidv4 } from '@/services/format/value'
import { useUserStore } from '@/store/user'
import { dialogFields, links, receipt, wechatOrder } from './samples'

/** One button each; null where this build has nothing of the kind. */
export type Actions = Record<string, (() => unknown) | null>

/**
 * Takes a promise or a plain value, since await accepts both; a rejection passes on to the caller.
 */
const log = async (answer: unknown) => console.info(await answer)
/** Codes, passwords and tokens stay out of the log: it tells only what an answer consists of. */
const logOutline = (answer: Promise<unknown>) =>
  log(answer.then((secret) => secret && (typeof secret === 'object' ? Object.keys(secret) : typeof secret)))

/** Asks a component that the page holds, by reference name. */
async function ask({ heldByPage }: PageActions, name: string, method: string, ...args: unknown[]): Promise<unknown> {
  // Gives undefined, without an error, when the page holds no such component or the component has
  // no such method.
  return heldByPage<Record<string, (...args: unknown[]) => unknown>>(name)?.[method]?.(...args)
}

async function testUsb(): Promise<void> {
  // Each step is awaited, so the list and the lookup run only after the request for a device has
  // been answered.
  await log(askForUsbDevice([]))
  await log(usbDevices())
  await log(findUsbDevice({ vendorId: 0x1a86, productId: 0x5523 }))
}

/** Exercises the services and dialogs one at a time; what comes back is shown in the text box. */
export function useActions(text: Ref<string>): { services: Actions; components: Actions } {
  const actions = usePageActions()
  const {
    $bleprint,
    $checkPermission,
    $chooseVideo,
    $form,
    $goto,
    $launchApp,
    $openWeb,
    $prompt,
    $query,
    $readNfc,
    $scanCode,
    $selectData,
    $startNfc,
    $uploadFiles,
  } = actions
  // JSON.stringify gives undefined for undefined, and the fallback keeps the ref a string.
  const show = (answer: unknown) => (text.value = JSON.stringify(answer) ?? '')
  // Made once per useActions call, so repeated presses of the watch button go to the same
  // comparer.
  const unchanged = $comparer(() => text.value, true)

  async function uploadVideo(): Promise<void> {
    const video = await $chooseVideo({ compress: { quality: 'medium', bitrate: 800, fps: 24, resolution: 1 } })
    if (!video) return
    // The path is shown before the question, so it stays in the box when the upload is declined.
    text.value = video.tempFilePath
    if (await $query('上传吗?')) show(await $uploadFiles(video.tempFilePath))
  }

  async function checkPermission(): Promise<void> {
    const permission = await $prompt({ title: '请输入权限', text: text.value })
    if (!permission) return
    // Kept as the text that the next prompt starts with.
    text.value = permission
    await log($checkPermission(permission))
  }

  async function promptText(): Promise<void> {
    const answer = await $prompt({ title: '请输入组件URL', text: 'Hi' })
    if (answer) await $msg(answer)
  }

  // A function, so the phone number is read from the store at the press and not when the page is
  // set up.
  const codeRequest = () => ({
    title: '请输入验证码',
    phone: useUserStore().user.phone,
    codesLength: 6,
    reSendValue: 'send',
    innerCounter: 30,
  })

  const services: Actions = {
    上传视频: uploadVideo,
    // The box has to hold JSON here; anything else makes JSON.parse throw before an app is
    // launched.
    启动APP: () => $launchApp(JSON.parse(text.value)),
    WebView: () => $openWeb({ url: $apiurl }),
    全屏WebView: () => $openWeb({ url: '/t1.html', full: true }),
    watch: () => $toast(unchanged.check() ? 'T' : 'F'),
    USB测试: testUsb,
    视频拍摄: async () => show(await $chooseVideo({ shortVideo: { selectVideoCover: true } })),
    扫码: async () => show(await $scanCode()),
    表单输入: async () => $toast(JSON.stringify(await $form({ title: '表单测试', fields: dialogFields })) ?? ''),
    UUID: () => (text.value = $uuidv4()),
    震动反馈: () => {
      $vibrateShort()
      text.value = ''
    },
    ...Object.fromEntries(Object.entries(links).map(([name, link]) => [name, () => $goto(link)])),
  }

  const components: Actions = {
    测试FastPay: () => logOutline(ask(actions, 'fastpay', 'inputVerifyCode')),
    微信组件支付: () => log(requestPayment({ provider: 'wxpay', orderInfo: wechatOrder })),
    // Any falsy answer, such as undefined from a component that is not there, is shown as 空.
    testNFCRead: async () => (text.value = String((await ask(actions, 'nfcscan', 'startScan')) || '空')),
    async testNFCRead2() {
      const tag = await $readNfc()
      if (tag !== null) await $msg(JSON.stringify(tag))
    },
    // The assignment is also the argument, so one tag goes to both the box and the toast.
    startNFCRead: () => $startNfc((tag) => void $toast((text.value = tag))),
    stopNFCRead: () => {
      $stopNfc()
      text.value = ''
    },
    测试权限: checkPermission,
    获取人机验证: () => logOutline(ask(actions, 'humanverify', 'getVerifyData')),
    测试表单: () => log(ask(actions, 'form', 'readyData')),
    BLE打印测试: () => log($bleprint(receipt)),
    testPrompt: promptText,
    hos: null,
    测试不容易点进去的页面: () => $goto('/pages/live/list'),
    验证码登录1: () => logOutline(ask(actions, 'vertifyCode', 'getCode', codeRequest())),
    appauth: () => logOutline($selectData('/pages/other/appauth?tag=partnerapp')),
  }

  return { services, components }
}
