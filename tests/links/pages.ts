/*
 * Lists addresses that lead to a page by a link, with the text that shows it has come up and,
 * where needed, the user to sign in.
 */
import type { Sample } from '../support/samples'

/**
 * Percent-encoding comes first because btoa throws on Chinese text such as that of viewimage.
 */
const action = (name: string, data: object) => `/pages/utils/tool?action=${name}&data=${btoa(encodeURIComponent(JSON.stringify(data)))}`

/**
 * The urlb64 values are plain base64, while the url of the index page is percent-encoded before it
 * is packed.
 */
export const samples: Sample[] = [
  { address: `/pages/home/web?urlb64=${btoa('/t1.html')}`, shows: '网页接口测试', still: true },
  { address: '/pages/home/web', shows: '链接里没有网址', still: true },
  // all that this page shows of a web page stands in its frame
  { address: `/pages/utils/web?urlb64=${btoa('/h5/closed')}`, shows: '这个网页无法在应用内显示', still: true },
  { address: '/pages/home/advertising', shows: '年宵花节' },
  { address: action('viewimage', { image: '/pictures/rose-red.webp', text: '今日到货的卡罗拉' }), shows: '今日到货的卡罗拉', still: true },
  { address: action('auth', { key: 'sample' }), as: 'buyer', shows: '登录地点:云南省昆明市' },
  { address: action('codepay', { key: 'sample' }), as: 'buyer', shows: '冷链运费补差' },
  { address: '/pages/utils/nav', shows: '正在打开,请稍等...', still: true },
  { address: `/pages/index/index?url=${btoa(encodeURIComponent('/pages/news/list'))}`, shows: '新闻公告' },
]
