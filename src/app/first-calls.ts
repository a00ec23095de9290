import { adRequest, firstPictureOf } from '@/components/ad/ask'
import { GOODS_AT_ONCE, indexRequest } from '@/pages/home/home.parts/requests'
import { firstProductPicture, productRequest } from '@/pages/mall/detail.parts/request'
import { BANNER_SIZE, bannerKey, showsAds } from '@/pages/mall/index.parts/banner'
import { parseAddress } from '@/runtime/pages/address'
import type { PostReply } from '@/runtime/request'
import { onStorageChange } from '@/runtime/storage'
import { ACCOUNT_MARK, askAhead, forgetAhead } from '@/services/api/request'
import type { User, ZoneInfo } from '@/types/account/user'
import type { AdLayout } from '@/types/app/ad.api'
import type { ApiResult } from '@/types/contract'
import type { ProductDetail } from '@/types/product/detail.api'
import { HOME } from './first-pages'

/**
 * Runs before everything else, in the head of the page: what the app opens with is on its way while the rest of the code
 * is still to come. Any page but the home page waits for user and zone.
 */
const { route, options } = parseAddress(location.hash.slice(1))
// once another browser tab has changed the user, these answers are nobody's
onStorageChange([ACCOUNT_MARK], forgetAhead)
if (!route || route === HOME) {
  askAhead('mall/getIndexData', indexRequest())
  askAhead('mall/getIndexAdProducts', { size: GOODS_AT_ONCE, page: 1 })
  const banner = askAhead('pre/getADLayout', adRequest('indexbanner'))
  void fetchPicture(async () => firstPictureOf(await dataOf<AdLayout>(banner), '!wide'))
} else {
  const area = askAhead('getUserArea', {})
  const user = askAhead('user/getUserInfo', { nologin: true })
  if (route === 'pages/mall/detail') void fetchPicture(() => pictureOfProduct(area))
  if (route === 'pages/mall/index' && showsAds(options)) void fetchPicture(() => bannerOfHall(area, user))
}

/** Its prices depend on the zone. */
async function pictureOfProduct(area: Promise<PostReply>): Promise<string | undefined> {
  const zone = await dataOf<ZoneInfo>(area)
  return firstProductPicture(await dataOf<ProductDetail>(askAhead('mall/getProductdetail', productRequest(options), zone)))
}

async function bannerOfHall(area: Promise<PostReply>, asked: Promise<PostReply>): Promise<string | undefined> {
  const [zone, user] = [await dataOf<ZoneInfo>(area), await dataOf<User>(asked)]
  const key = bannerKey(options.whid || user?.lockwhid?.id)
  return firstPictureOf(await dataOf<AdLayout>(askAhead('pre/getADLayout', adRequest(key, zone), zone)), BANNER_SIZE)
}

async function dataOf<D>(reply: Promise<PostReply>): Promise<D | undefined> {
  const { code, data } = (await reply).data as ApiResult<D>
  return (!code && data) || undefined
}

/** The largest picture of the page goes before all others. */
async function fetchPicture(find: () => Promise<string | undefined>): Promise<void> {
  // the page itself copes with whatever has come
  const href = await find().catch(() => undefined)
  if (href)
    document.head.append(Object.assign(document.createElement('link'), { rel: 'preload', as: 'image', fetchPriority: 'high', href }))
}
