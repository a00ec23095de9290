import { GOODS_AT_ONCE, indexRequest } from '@/pages/home/home.parts/requests'
import { askAhead } from '@/services/api/request'

/**
 * Runs before everything else, in the head of the page: where the app opens with its home page, the contents are on
 * their way while the rest of the code is still to come. Any other page waits for user and zone.
 */
if (/^#?$|^#\/pages\/home\/home\b/.test(location.hash)) {
  askAhead('mall/getIndexData', indexRequest())
  askAhead('mall/getIndexAdProducts', { size: GOODS_AT_ONCE, page: 1 })
} else {
  askAhead('getUserArea', {})
  askAhead('user/getUserInfo', { nologin: true })
}
