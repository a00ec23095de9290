/*
 * Holds the fixed data for trying out links, form dialogs, receipt printing and WeChat payment.
 * Addresses and mini program ids come from the configuration where they can, and the two field
 * lists are put together from the same video and image fields.
 */
import { $apiurl, $wxa_raw_id, $wx_wxa_id } from '@/services/config/config'

/** What the buttons of the test page send. Ids that are all zeros belong to nobody. */
export const outsideApp = {
  android: { apkurl: `${$apiurl}/download/partnerapp.apk`, uri: 'partnerapp://base?act=4007', package: 'com.example.partnerapp' },
  ios: { url: `${$apiurl}/download/partnerapp`, uri: 'partnerapp://base?act=4007' },
}

/**
 * The keys double as button labels. With || an empty configured id also gives way to the literal
 * one.
 */
export const links = {
  打开小程序: `wxa://${$wx_wxa_id || 'wx0000000000000000'},${$wxa_raw_id || 'gh_000000000000'}/pages/index`,
  打开uni小程序: 'uni://test/pages/home/home',
  打开直播: 'plugin-private://wx0000000000000000/pages/live-player-plugin?type=1&room_id=44',
  打开支付宝小程序: 'alipays://platformapi/startapp?appId=0000000000000000&page=pages/home/index',
}

const video = { name: 'video', title: '视频', type: 'video', required: false }
/**
 * Spread into the lists below, so an entry can change its name or required flag without touching
 * the others.
 */
const images = { name: 'images', title: '图片', type: 'images', max: 9 }

export const dialogFields = [
  { name: 'title', title: '标题' },
  { name: 'intro', title: '描述', size: 'large', required: false },
  video,
  images,
  { ...images, name: 'images2', title: '图片2' },
]
/**
 * Both fields are optional here, while dialogFields leaves images without a required flag.
 */
export const pageFields = [video, { ...images, required: false }]

export const receipt = {
  title: '打印小票',
  apiname: 'sup/getOrdersReceiptDataV2',
  type: 'receipt',
  param: { oids: [159] },
  fields: [{ field: '_print', title: '打印份数', type: 'number', value: 1, store: true }],
}

export const wechatOrder = {
  timeStamp: '1700000000',
  nonceStr: 'A'.repeat(32),
  package: `prepay_id=wx${'0'.repeat(34)}`,
  signType: 'RSA',
  paySign: `${'A'.repeat(342)}==`,
}
