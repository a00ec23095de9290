import { whenShown } from '@/runtime/drawing'
import { BASE_VERSION, platform } from '@/runtime/system'
import { $lazy } from '@/services/api/lazy'
import { $version } from '@/services/config/config'
import { $getCurrentPage } from '@/services/navigation/navigation'
import { describeObject, type ObjectKind } from './objects'
import { Tracker } from './tracker'

/** A tap or another happening: what was done, to what, where it leads and where it stands. */
export interface TrackEvent {
  event?: string
  content?: string
  id?: unknown
  targetUrl?: string
  name?: string
  [key: string]: unknown
}

const CLIENT = { client_tag: 'app', $version, $basever: BASE_VERSION, $platform: platform }

const SILENT_PAGES = [
  'pages/home/gotocart',
  '/preview-image',
  'pages/home/web',
  'pages/utils/tool',
  'pages/utils/expay',
  'pages/utils/wxapay',
]

let tracker: Tracker | undefined

/** the first page is drawn before anything is told of it */
const firstPause = new Promise<void>((resolve) => whenShown(resolve, 500))

/** The tracker, once the platform settings name one. */
export async function $getQxTrack(): Promise<Tracker | undefined> {
  await firstPause
  const setting = await $lazy('setting').catch(() => undefined)
  if (!tracker && setting?.qxtrack) tracker = new Tracker(setting.qxtrack)
  return tracker
}

/** Reports one event, in the background; without properties the view of the page. */
export async function $monitor(event: TrackEvent = { event: 'viewPage' }): Promise<void> {
  const page = pageProperties()
  if (!page) return
  const track = await $getQxTrack()
  if (!track) return
  const { event: name, content, id, targetUrl, name: element, ...rest } = event
  const named = { $element_content: content, $element_id: id, $element_target_url: targetUrl, $element_name: element }
  void track.track(name || '$WebClick', { ...page, ...CLIENT, ...rest, ...named })
}

/** Reports one event for each object: a product, an order or order line, a flash-sale product. */
export function $monitorobjs(event: TrackEvent | undefined, objects: object | object[] | undefined, kind: ObjectKind): void {
  if (!event || !objects) return
  const { event: name = '', content = '', name: element = '' } = event
  for (const object of [objects].flat()) {
    const fields = object && describeObject(kind, object)
    if (fields) void $monitor({ ...fields, event: name, content, name: element })
  }
}

function pageProperties(): object | undefined {
  const page = $getCurrentPage()
  if (!page || SILENT_PAGES.includes(page.route)) return
  // the address that a web page is opened with may carry a login
  const { _: _omitted, urlb64: _address, ...param } = page.options
  const query = Object.entries(param)
    .map(([key, value]) => `${key}=${value}`)
    .join('&')
  const path = `/${page.route}`
  return { ...(query && { $param: param }), $url: query ? `${path}?${query}` : path, $url_path: path }
}
