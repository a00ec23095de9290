import { $callapi } from '@/services/api/api'
import { $call } from '@/services/device/phone'
import { $choiceAction, $doing, $done, $toast } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { $goto } from '@/services/links/goto'
import { $callWXATool } from '@/services/links/wechat'
import { $viewImage } from '@/services/media/media'
import type { OnlineService, ServiceSubject } from '@/types/contact/online-service.api'

const SHOP_DESK = '资材客服'

const starters: Record<string, (value: any) => unknown> = {
  call: (phone) => $call(phone),
  page: (link) => $goto(link),
  url: (link) => $goto(link),
  image: (image) => $viewImage(image),
  qrcode: (picture) => $callWXATool('viewimage', picture),
}

function start({ type, value }: OnlineService): void {
  if (Object.hasOwn(starters, type)) void starters[type]!(value)
  else void $toast(`无法处理的类型:${type}`)
}

async function askServices(subject: ServiceSubject = {}) {
  $doing()
  const reply = await $callapi('main/getOnlineService', subject)
  $done()
  return { code: reply?.code, services: asList(reply?.data?.services) }
}

/** Reaches customer service, for a product or a supplier where one is named; with several ways the user chooses. */
export async function $startOnlineService(subject?: ServiceSubject): Promise<void> {
  const { services } = await askServices(subject)
  if (!services.length) return
  const chosen = services.length === 1 ? 0 : await $choiceAction(services.map((service) => service.title))
  if (services[chosen]) start(services[chosen])
}

/** Reaches the desk of the supplies mall. */
export async function $startShopService(): Promise<void> {
  const { code, services } = await askServices()
  const desk = code === 0 && services.find((service) => service.title === SHOP_DESK)
  if (desk) start(desk)
}
