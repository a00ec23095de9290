import { adRequest, firstPictureOf } from '@/components/ad/ask'
import { GOODS_AT_ONCE, indexRequest } from '@/pages/home/home.parts/requests'
import { askAhead } from '@/services/api/request'
import type { AdLayout } from '@/types/app/ad.api'
import type { ApiResult } from '@/types/contract'
import { HOME_ADDRESS } from './home-address'

/**
 * Runs before everything else, in the head of the page: where the app opens with its home page, the contents are on
 * their way while the rest of the code is still to come. Any other page waits for user and zone.
 */
if (HOME_ADDRESS.test(location.hash)) {
  askAhead('mall/getIndexData', indexRequest())
  askAhead('mall/getIndexAdProducts', { size: GOODS_AT_ONCE, page: 1 })
  askAhead('pre/getADLayout', adRequest('indexbanner'))
    .then(({ data }) => fetchBanner((data as ApiResult<AdLayout>).data))
    // the ad's own component copes with whatever has come
    .catch(() => {})
} else {
  askAhead('getUserArea', {})
  askAhead('user/getUserInfo', { nologin: true })
}

/** The largest picture of the page. */
function fetchBanner(layout?: AdLayout): void {
  const href = firstPictureOf(layout)
  if (href)
    document.head.append(Object.assign(document.createElement('link'), { rel: 'preload', as: 'image', fetchPriority: 'high', href }))
}
