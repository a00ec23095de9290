/*
 * Reads the shared record out of the page's query and shapes it for each target. `readShared`
 * comes first: it makes sure of a path, a title and a picture, so the functions after it work
 * without checking for them. They are pure, and build the card for WeChat, the web address and the
 * poster's page and fields from that one record.
 */
import { encodePart } from '@/runtime/address-part'
import type { WeChatShare } from '@/runtime/wechat'
import { $logo, $logow, $sysName, $wxa_raw_id, QRCODE_HOST, SHARE_PICTURE } from '@/services/config/config'
import { $typeImage } from '@/services/config/image'
import { $wrapUrl } from '@/services/config/url'
import { $decodeData } from '@/services/format/encode'
import { $substring } from '@/services/format/text'
import type { User } from '@/types/account/user'
import type { ShareData } from '@/types/app/share'

/** What is being shared, and the forms that it takes for each target. */
export interface Shared extends ShareData {
  title: string
  path: string
  imageUrl: string
}

export type CodeType = 'wxacode' | 'qrcode'

const ACTIVITY_MARK = '?tag=$$activity'

/** The record in the page's query; nothing for one that cannot be read or leads nowhere. */
export function readShared(data = ''): { shareData: Shared; showQrcode: boolean } | undefined {
  try {
    const record = $decodeData<ShareData>(data)
    // '/pages/x?tag=$$activity&a=1' splits into '/pages/x' and ['&a=1'], so `marked` has an entry
    // exactly when the mark was there. A missing path throws here and is caught below.
    const [path, ...marked] = record.path!.split(ACTIVITY_MARK)
    const shareData = { ...record, path: path!, title: String(record.title ?? ''), imageUrl: record.imageUrl || record.image || $logo }
    return path ? { shareData, showQrcode: marked.length > 0 } : undefined
  } catch {
    return undefined
  }
}

export const cutTitle = ({ title }: Shared): string => $substring(title, 100)
export const webAddress = ({ path }: Shared): string => $wrapUrl(path)

/** The app's own copy of the logo is out of reach for whoever else draws it. */
const pictureOf = ({ imageUrl }: Shared): string => (imageUrl === $logo ? '' : imageUrl)

export function weChatCard(shared: Shared, typed: string, scene: WeChatShare['scene']): WeChatShare {
  // The first that is not empty counts: the typed words, the cut title, then the summary, which is
  // used for posts alone.
  const title = typed || cutTitle(shared) || (shared.model === 'SocialInfo' && shared.summary) || ''
  const address = webAddress(shared)
  const picture = $typeImage(pictureOf(shared), 'normal') || SHARE_PICTURE
  if (scene === 'timeline') {
    // The picture's address is itself a parameter here, so it is encoded to keep its own '?' and
    // '&' out of this query.
    const imageUrl = `${QRCODE_HOST}/utils/urlimg/?url=${encodePart(picture)}&width=100&height=100`
    return { scene, title, href: address, imageUrl }
  }
  const href = address.slice(Math.max(0, address.indexOf('pages')))
  return { scene, title, href, imageUrl: picture, miniProgram: { id: $wxa_raw_id, type: 0, path: href, webUrl: href } }
}

/**
 * Paths from the root and full web addresses stay; 'pages/x' becomes '/pages/x'.
 */
export const posterPage = ({ path }: Shared): string => (/^(\/|https?:\/\/)/.test(path) ? path : `/${path}`)

/** What the server draws a poster of. */
export const posterFields = (shared: Shared, codetype: CodeType, code: string, user: Pick<User, 'id' | 'icon' | 'name'>) => ({
  posterkey: ['share', shared.model, codetype === 'wxacode' && codetype].filter(Boolean).join(':'),
  title: $substring(shared.title || $sysName, 15),
  content: shared.content,
  image: pictureOf(shared) || $logow,
  code,
  ...(user.id ? { logo: user.icon, name: user.name } : { name: ' ' }),
})
