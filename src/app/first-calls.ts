import { GOODS_AT_ONCE, indexRequest } from '@/pages/home/home.parts/requests'
import { askAhead } from '@/services/api/request'

/**
 * Imported before everything else: where the app opens with its home page, the contents are on their way while the
 * rest of the code is still being read. Any other page waits for user and zone, and for its own code.
 */
if (/^#?$|^#\/pages\/home\/home\b/.test(location.hash)) {
  askAhead('mall/getIndexData', indexRequest())
  askAhead('mall/getIndexAdProducts', { size: GOODS_AT_ONCE, page: 1 })
} else {
  askAhead('getUserArea', {})
  askAhead('user/getUserInfo', { nologin: true })
  // a failure shows when the page's frame asks for the same
  import('./views').then(({ pageFiles }) => pageFiles[`..${location.hash.slice(1).split('?')[0]}.vue`]?.()).catch(() => {})
}
