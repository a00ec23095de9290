/*
 * Builds addresses at which the server draws a web page or a poster, and passes them to the image
 * viewer or the downloader. The share menu offers a page as PDF, picture or text; both PDF and
 * picture start from the same snapshot address, which carries the current time so that it differs
 * from earlier ones.
 */
import { encodePart } from '@/runtime/address-part'
import { writeClipboard } from '@/runtime/clipboard'
import type { Actor } from '@/runtime/pages'
import { shareText } from '@/runtime/share'
import { $apiurl } from '@/services/config/config'
import { $buildParam, $queryParam, $wrapUrl } from '@/services/config/url'
import { $choiceAction, $toast } from '@/services/dialogs/dialogs'
import { $doMenuAction } from '@/services/links/menu-action'
import type { MenuAction } from '@/types/kit/menu-action'
import { $downloadSaveFile } from './download'
import { $viewImage } from './view'

const SNAPSHOTS = '/utils/urlimg/'

/** Address of a picture of a web page, which the server takes. */
export const $getWebPageImage = ({ url, width, format }: { url: string; width?: number; format?: string }): string =>
  $buildParam($apiurl + SNAPSHOTS, { url: $wrapUrl(url), width, format, _: Date.now() })

/** Shows a poster that the server draws. */
export const $viewPoster = (by: Actor, posterkey: string, fields: Record<string, unknown> = {}, extension = 'jpeg'): Promise<void> =>
  $viewImage(by, `${$apiurl}/utils/genposter.${extension}?posterkey=${posterkey}&${$queryParam(fields)}`)

/** Hands a web page on: as a document, a picture, a link or a message. */
export async function $shareToExternal(
  by: Actor,
  { url, title, content }: { url: string; title?: string; content?: string },
): Promise<void> {
  // Given content is used alone, without the address being added; a title is followed by a blank
  // line and the address.
  const text = content || (title ? `${title}\n\n${url}` : url)
  const actions: MenuAction[] = [
    { title: '分享PDF', action: () => sharePdf(by, url, title) },
    { title: '分享图片', action: () => $viewImage(by, $getWebPageImage({ url })) },
    { title: '分享链接', action: () => writeClipboard(text) },
    { title: '分享微信', action: async () => (await shareText(text)) || $toast('不存在微信服务') },
  ]
  // The sheet answers with a position in `actions`, so titles and actions must keep the same
  // order. A position outside the list gives undefined, and nothing is done.
  const chosen =
    actions[
      await $choiceAction(
        by,
        actions.map((action) => action.title!),
      )
    ]
  if (chosen) $doMenuAction(by, chosen)
}

function sharePdf(by: Actor, url: string, title = '下载文件'): Promise<void> {
  // Puts a file name into the path, ahead of the query: "/utils/urlimg/" becomes
  // "/utils/urlimg/<title>.pdf". This relies on SNAPSHOTS standing unchanged in the built address.
  const address = $getWebPageImage({ url, format: 'pdf' }).replace(SNAPSHOTS, `${SNAPSHOTS}${encodePart(title)}.pdf`)
  return $downloadSaveFile(by, { url: address, title, fileType: 'pdf', open: true, share: true })
}
