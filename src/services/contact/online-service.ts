/*
 * Fetches the ways to reach customer service and starts one of them. Both exported functions get
 * their list from `askServices` and pass one entry to `start`, which selects a handler by the
 * entry's `type`. With no usable entry they end silently, while an unknown type is reported in a
 * toast.
 */
import { isGone, type Actor } from '@/runtime/pages'
import { $send } from '@/services/api/send'
import { $call } from '@/services/device/phone'
import { $choiceAction, $toast } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { $goto } from '@/services/links/goto'
import { $callWXATool } from '@/services/links/wechat'
import { $viewImage } from '@/services/media/view'
import type { OnlineService, ServiceSubject } from '@/types/contact/online-service.api'

/**
 * Compared exactly with the titles in the reply, so it must match the server's wording.
 */
const SHOP_DESK = '资材客服'

const starters: Record<string, (by: Actor, value: any) => unknown> = {
  call: (by, phone) => $call(by, phone),
  page: (by, link) => $goto(by, link),
  url: (by, link) => $goto(by, link),
  image: (by, image) => $viewImage(by, image),
  qrcode: (by, picture) => $callWXATool(by, 'viewimage', picture),
}

function start(by: Actor, { type, value }: OnlineService): void {
  // An own key is required, so a type such as "toString" does not reach an inherited method.
  if (Object.hasOwn(starters, type)) void starters[type]!(by, value)
  else void $toast(`无法处理的类型:${type}`)
}

async function askServices(by: Actor, subject: ServiceSubject = {}) {
  const reply = await $send(by, 'main/getOnlineService', subject)
  // Tested after the wait, since the page may have gone during the request; the empty list then
  // stops both callers.
  return isGone(by) ? [] : asList(reply?.data?.services)
}

/** Reaches customer service, for a product or a supplier where one is named; with several ways the user chooses. */
export async function $startOnlineService(by: Actor, subject?: ServiceSubject): Promise<void> {
  const services = await askServices(by, subject)
  if (!services.length) return
  const titles = services.map((service) => service.title)
  const chosen = services.length === 1 ? 0 : await $choiceAction(by, titles)
  // The chosen index refers to `services` because `titles` keeps its order; an index without an
  // entry starts nothing.
  if (services[chosen]) start(by, services[chosen])
}

/** Reaches the desk of the supplies mall. */
export async function $startShopService(by: Actor): Promise<void> {
  const services = await askServices(by)
  const desk = services.find((service) => service.title === SHOP_DESK)
  if (desk) start(by, desk)
}
