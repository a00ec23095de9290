/*
 * Lists the client's routes with the title, bar colours and flags of each, and derives from the
 * keys of that one table both the type of a valid route and a loader for the code behind each
 * path. A loader runs viewOf, which first fetches a list of page files and then, out of that list,
 * the page itself. The first pages have a list of their own, so opening one of them does not wait
 * for the long list of all the others. Loading this module fetches no page code; that begins when
 * a loader is called.
 */
import { fetchCode } from '@/runtime/fetch-code'
import type { BarColors, PageRow, PageView } from '@/runtime/pages'
import { stylesOfPage } from '@/runtime/styles'
import { FIRST_PAGES } from './first-pages'

/**
 * One object, shared by every row that says bar: white. A change here recolours all those pages
 * together, and code that wrote to the bar of one row would change the others too. A page that
 * needs other colours gets its own object in its row, as 'pages/me/vip/level' does with '#262632'
 * and white text. The two values belong together: whoever darkens the background has to turn the
 * text as well, or the title can no longer be read.
 */
const white: BarColors = { background: '#ffffff', text: 'black' }
/**
 * For the dark pages: the video player, the image preview, the social index and the live room.
 * Each of these rows also sets background: '#000', which is the same black as '#000000' here,
 * since the short form doubles each digit. Bar and page are set apart from each other, so a new
 * dark page needs both entries; with the bar alone, its row says nothing about the colour of the
 * page beneath.
 */
const black: BarColors = { background: '#000000', text: 'white' }

/**
 * Every page of the client. The paths are a public interface: push links, server menus, QR codes and web pages name
 * them. A page's code stands under the same path; what only it uses, in the folder "<name>.parts" beside it.
 */
export const pages = {
  'pages/home/home': { early: true, refresh: true, tab: true, ownBar: true },
  'pages/home/index': { refresh: true },
  'pages/home/classify': { title: '分类' },
  'pages/home/placeorder': { refresh: true, tab: true, ownBar: true },
  'pages/home/collectpicklist': { title: '裸价批发专区', refresh: true },
  'pages/home/gotocart': { refresh: true, tab: true, ownBar: true },
  'pages/home/me': { title: '我的', refresh: true, tab: true, ownBar: true },
  'pages/home/blank': { title: '开发中...' },
  'pages/home/web': { title: '打开页面', ownBar: true, ownWork: true },
  'pages/home/advertising': { title: '广告', refresh: true },
  'pages/home/gocollect': { refresh: true, tab: true, ownBar: true },

  'pages/index/index': {},

  'pages/collectpick/spoke/me': { title: '供应链支撑中心', refresh: true, bar: white },
  'pages/collectpick/spoke/set': { title: '达人设置', bar: white },
  'pages/collectpick/spoke/detail': { title: '代言商品详情', refresh: true, bar: white },
  'pages/collectpick/spoke/edit': { title: '编辑代言商品', bar: white },

  'pages/collectpick/buyer/detail': { title: '集采商品详情', bar: white },

  'pages/mall/collectconfirmcart': { title: '集采订单确认页', bar: white },
  'pages/mall/shopcart': { title: '采购单', refresh: true, ownBar: true },
  'pages/mall/colshopcart': { title: '集采采购单', refresh: true, ownBar: true },
  'pages/mall/index': { title: '交易大厅', refresh: true, bar: white, userChange: 'anew' },
  'pages/mall/warehouse': { title: '城市分站', bar: white },
  'pages/mall/frequently': { title: '常购', refresh: true, bar: white },
  'pages/mall/confirmcart': { title: '订单确认页', bar: white },
  'pages/mall/confirmcarthour': { title: '订单确认页', bar: white },
  'pages/mall/supplier': { title: '商家店铺', refresh: true, bar: white },
  'pages/mall/market': { title: '行情曲线', refresh: true, bar: white },
  'pages/mall/marketcenter': { title: '行情中心', refresh: true, bar: white },
  'pages/mall/seckill': { refresh: true, ownBar: true },
  'pages/mall/detail': { title: '商品详情', refresh: true, bar: white, userChange: 'anew' },
  'pages/mall/makeorder': { title: '代客下单', refresh: true, bar: white },
  'pages/mall/scanPurchase': { title: '扫码采购单', bar: white, userChange: 'anew' },
  'pages/mall/purchaseList': { title: '商品列表', refresh: true, bar: white },
  'pages/mall/premall': { title: '预定', refresh: true, ownBar: true },
  'pages/mall/reccolumn': { title: '推荐专区', refresh: true, bar: white },
  'pages/mall/reccolumndetails': { title: '交易员专区', refresh: true, bar: white },
  'pages/mall/fast': { title: '极速下单', refresh: true, bar: white },
  'pages/mall/confirmcartpfm': { title: '集采订单确认', bar: white },
  'pages/mall/brands': { refresh: true, ownBar: true },
  'pages/mall/wholesale': { refresh: true, ownBar: true },

  'pages/transfer/list': { title: '需求订单', refresh: true, bar: white },
  'pages/transfer/edit': { title: '录入需求单', refresh: true, bar: white, ownWork: true },
  'pages/transfer/require': { title: '采购需求', refresh: true, bar: white },

  'pages/transfer/item/eidtitem': { title: '发货商品', bar: white, ownWork: true },

  'pages/transfer/synquantity/itemlist': { title: '商品入库', refresh: true, bar: white },
  'pages/transfer/synquantity/itemlistprice': { title: '商品入库改价', refresh: true, bar: white },
  'pages/transfer/synquantity/intsupitemlist': { title: '国际版商品入库', refresh: true, bar: white },

  'pages/premall/index': { title: '大厅', refresh: true, ownBar: true },
  'pages/premall/storeorder': { title: '预存订单', refresh: true, bar: white },
  'pages/premall/sellorder': { title: '预售订单', refresh: true, bar: white },
  'pages/premall/solitaire': { title: '接龙', refresh: true, bar: white },

  'pages/utils/choose-location': { title: '选择位置', ownBar: true },
  'pages/utils/choose-picksite': { title: '选择自提点', ownBar: true },
  'pages/utils/choose-area': { title: '请在下方选择收货区域' },
  'pages/utils/wxapay': { title: '准备支付' },
  'pages/utils/tool': { title: '请稍等...' },
  'pages/utils/nav': { title: '正在打开...' },
  'pages/utils/expay': { title: '准备支付' },
  'pages/utils/video-play': { title: '', bar: black, background: '#000' },
  'pages/utils/choose-logistics': { title: '选择物流方式' },
  'pages/utils/choose-need': { title: '特殊需求' },
  'pages/utils/hos-image-preview': { title: '', bar: black, background: '#000' },
  'pages/utils/web': { title: '打开页面', ownBar: true, ownWork: true },
  'pages/utils/test': {},

  'pages/other/login': { title: '用户登录', bar: white, userChange: 'stays' },
  'pages/other/pwdlogin': { title: '密码登录', bar: white, userChange: 'stays' },
  'pages/other/about': { title: '关于平台', bar: white },
  'pages/other/promote': { title: '推广分享', refresh: true, bar: white },
  'pages/other/feedback': { title: '反馈建议', bar: white },
  'pages/other/search': { title: '搜索', ownBar: true },
  'pages/other/searchdetail': { title: '搜索详情', ownBar: true },
  'pages/other/setting': { title: '设置', bar: white, userChange: 'stays' },
  'pages/other/help': { title: '帮助中心', bar: white },
  'pages/other/security': { title: '帐号与安全', bar: white },
  'pages/other/share': { title: '分享', bar: white },
  'pages/other/pproductlist': { title: '选择商品', refresh: true, bar: white },
  'pages/other/newpproductlist': { title: '选择商品', refresh: true, bar: white },
  'pages/other/updatelist': { title: '更新日志', bar: white },
  'pages/other/statement': { title: '经营资质', bar: white },
  'pages/other/listing': { title: '导入清单', bar: white },
  'pages/other/appauth': { title: '授权认证', bar: white },
  'pages/other/account': { title: '账号切换', refresh: true, bar: white, userChange: 'stays' },

  'pages/me/welcome': { title: ' ', bar: white },
  'pages/me/setinfo': { title: '设置个人信息' },
  'pages/me/money': { title: '财务明细', refresh: true },
  'pages/me/realname': { title: '店铺认证', refresh: true, ownWork: true },
  'pages/me/closeaccount': { title: '账户注销' },
  'pages/me/bankcard': { title: '银行卡管理', refresh: true },
  'pages/me/addbankcard': { title: '绑定银行卡', ownWork: true },
  'pages/me/bankcarddetail': { title: '银行卡', refresh: true },
  'pages/me/fastpay': { title: '开通快捷支付', ownWork: true },
  'pages/me/wallet': { title: '钱包', refresh: true },
  'pages/me/collection': { title: '我的收藏', refresh: true },
  'pages/me/withdraw': { title: '充值提现', refresh: true },
  'pages/me/reccolumn': { title: '我的专区商品', refresh: true },
  'pages/me/hidepproduct': { title: '屏蔽的商品', refresh: true },
  'pages/me/proxy': { title: 'VIP成长体系', refresh: true, ownBar: true },
  'pages/me/vip': { title: 'VIP会员中心', refresh: true, ownBar: true },
  'pages/me/accountanalyse': { title: '收支分析', refresh: true },

  'pages/me/password/change': { title: '修改登录密码' },
  'pages/me/password/changepay': { title: '修改支付密码' },
  'pages/me/password/reset': { title: '重置密码' },
  'pages/me/password/resetpay': { title: '重置支付密码' },

  'pages/me/address/list': { title: '地址管理', refresh: true, bar: white },
  'pages/me/address/edit': { title: '地址编辑', bar: white },

  'pages/me/order/biglist': { title: '我的订单', refresh: true, bar: white },
  'pages/me/order/ruku': { title: '商品入库', refresh: true, bar: white },
  'pages/me/order/confirmruku': { title: '商品入库确认页', bar: white },
  'pages/me/order/scan': { title: '扫码核单', refresh: true, bar: white },
  'pages/me/order/detail': { title: '订单详情', bar: white },
  'pages/me/order/aftersales': { title: '申请售后', bar: white },
  'pages/me/order/aftersales_connect': { title: '申请售后', bar: white },
  'pages/me/order/aftersales_deprecate': { title: '申请售后', bar: white },
  'pages/me/order/aftersales_detail': { title: '售后详情', bar: white },
  'pages/me/order/comment': { title: '评价订单', bar: white },
  'pages/me/order/collectorder': { title: '集采订单', refresh: true, bar: white },
  'pages/me/order/aggregation': { title: '我的订单', bar: white },
  'pages/me/order/casedetail': { title: '装箱详情', refresh: true, bar: white },
  'pages/me/order/delivery': { title: '订单配送', refresh: true, bar: white },

  'pages/me/coupon/list': { title: '我的卡券', refresh: true, bar: white },
  'pages/me/coupon/promotion': { title: '领券中心', refresh: true, bar: white },
  'pages/me/coupon/couponpromotedetail': { title: '卡券详情', bar: white },
  'pages/me/coupon/usercoupondetail': { title: '卡券详情', refresh: true, bar: white },

  'pages/me/vip/level': { title: 'VIP会员中心', refresh: true, bar: { background: '#262632', text: 'white' } },
  'pages/me/vip/buyvip': { title: 'VIP会员升级', refresh: true },
  'pages/me/vip/invite': { title: '我要邀请', refresh: true },
  'pages/me/vip/record': { title: '邀请奖励', refresh: true },

  'pages/me/pickupsite/list': { title: '选择拼单点', refresh: true },
  'pages/me/pickupsite/apply': { title: '申请作为拼单点' },
  'pages/me/pickupsite/orderlist': { title: '拼单订单', refresh: true },
  'pages/me/pickupsite/selectprint': { title: '打印机选择', refresh: true },
  'pages/me/pickupsite/scan': { title: '扫码核单', refresh: true },
  'pages/me/pickupsite/agent': { title: '网格代理商', refresh: true },
  'pages/me/pickupsite/agentgains': { title: '收益', refresh: true },
  'pages/me/pickupsite/pickupgains': { title: '自提点收益', refresh: true },
  'pages/me/pickupsite/agentboard': { title: '我的网格代理', refresh: true },
  'pages/me/pickupsite/gainsdetail': { title: '收益明细', refresh: true },
  'pages/me/pickupsite/agentinvite': { title: '我的邀请', refresh: true },

  'pages/me/workorder/list': { title: '我的工单', refresh: true, bar: white },
  'pages/me/workorder/create': { title: '工单信息', bar: white },
  'pages/me/workorder/detail': { title: '工单详情', refresh: true, bar: white },

  'pages/me/promote/index': { title: '邀请有礼' },
  'pages/me/promote/record': { title: '推广记录' },

  'pages/me/score/index': { title: '积分商城', refresh: true, bar: white },
  'pages/me/score/list': { title: '积分明细', refresh: true, bar: white },
  'pages/me/score/details': { title: '商品详情', refresh: true, bar: white },
  'pages/me/score/record': { title: '兑换记录', refresh: true, bar: white },
  'pages/me/score/confirmorder': { title: '确认订单', bar: white },

  'pages/me/deposit/list': { title: '押金单', refresh: true },

  'pages/me/order/invoice/ready': { title: '开票详情', refresh: true, bar: white },
  'pages/me/order/invoice/list': { title: '发票夹', refresh: true, bar: white },
  'pages/me/order/invoice/edituser': { title: '发票抬头', refresh: true, bar: white },

  'pages/news/detail': { title: '新闻详情', bar: white, userChange: 'anew' },
  'pages/news/list': { title: '新闻公告', refresh: true, bar: white, userChange: 'anew' },
  'pages/news/contract': { title: '协议', bar: white },

  'pages/rebate/index': { title: '返利金库', refresh: true, ownBar: true },

  'pages/message/list': { title: '消息列表', refresh: true, bar: white },
  'pages/message/chat': { title: '质检反馈', bar: white },

  'pages/chat/chat': { title: '在线聊天', bar: white },

  'pages/tools/nvrlive': { title: '分拣直播', refresh: true },
  'pages/tools/printerlist': { title: '打印机列表', refresh: true },

  'pages/supplier/stockstatis': { title: '销售记录' },
  'pages/supplier/scoregenre': { title: '卖家体检中心', refresh: true },
  'pages/supplier/coupon': { title: '优惠券', refresh: true },
  'pages/supplier/createcoupon': { title: '发券' },
  'pages/supplier/sign': { title: '供货商签到', refresh: true },
  'pages/supplier/sales': { title: '卖家销量', refresh: true },

  'pages/supplier/order/checkin': { title: '扫码入位', refresh: true },

  'pages/supplier/ad/adlist': { title: '首页推广占位', refresh: true },
  'pages/supplier/ad/confirm': { title: '确认页' },
  'pages/supplier/ad/products': { title: '选择商品', refresh: true },
  'pages/supplier/ad/albuy': { title: '已认购', refresh: true },
  'pages/supplier/ad/orderdetail': { title: '订单详情', refresh: true },
  'pages/supplier/ad/modify': { title: '修改目标单量' },

  'pages/supplier/origin/products': { title: '商品管理', refresh: true },
  'pages/supplier/origin/addprice': { title: '改加价管理', refresh: true },
  'pages/supplier/origin/editrule': { title: '编辑应用规则', refresh: true },

  'pages/supplier/dm/upvideo': { title: '上传视频' },
  'pages/supplier/dm/bind': { title: '关联代卖', refresh: true },

  'pages/social/edit': { title: '发布短视频', bar: white },
  'pages/social/list': { title: 'Tavimo列表', refresh: true, ownBar: true, bar: white },
  'pages/social/index': { title: 'Tavimo', ownBar: true, bar: black, background: '#000' },
  'pages/social/search': { title: '搜索短视频', ownBar: true, bar: white },

  'pages/social/me/index': { title: '用户主页', refresh: true, ownBar: true },
  'pages/social/me/follower': { title: '粉丝', refresh: true, bar: white },
  'pages/social/me/following': { title: '关注', refresh: true, bar: white },
  'pages/social/me/psetting': { title: '作品权限', bar: white },
  'pages/social/me/message': { title: '消息', refresh: true, bar: white },
  'pages/social/me/setcover': { title: '作品封面', bar: white },
  'pages/social/me/reward': { title: '奖励', refresh: true, bar: white },
  'pages/social/me/detailed': { title: '明细', refresh: true, bar: white },

  'pages/transferorder/index': { title: '转单大厅', refresh: true, ownBar: true },
  'pages/transferorder/orderDetail': { title: '订单详情', refresh: true, bar: white },
  'pages/transferorder/orderCancel': { title: '取消订单', bar: white },
  'pages/transferorder/deliver': { title: '发货', bar: white },
  'pages/transferorder/release': { title: '发布转单', bar: white },
  'pages/transferorder/addAddress': { title: '添加地址', bar: white },

  'pages/shop/list': { title: '花艺资材', refresh: true, bar: white },
  'pages/shop/detail': { title: '商品详情', refresh: true, bar: white },
  'pages/shop/confirmorder': { title: '确认订单', refresh: true, bar: white },
  'pages/shop/store': { title: '店铺', refresh: true, bar: white },
  'pages/shop/shopcart': { title: '花艺资材-采购单', refresh: true, ownBar: true },

  'pages/shop/supplier/coupon': { title: '资材优惠券', refresh: true, bar: white },
  'pages/shop/supplier/createcoupon': { title: '资材发券', bar: white },

  'pages/shop/order/orderlist': { title: '资材订单', refresh: true, bar: white },
  'pages/shop/order/detail': { title: '订单详情', refresh: true, bar: white },
  'pages/shop/order/comment': { title: '订单评价', bar: white },
  'pages/shop/order/aftersales': { title: '订单售后', refresh: true, bar: white },

  'pages/tauth/index': { title: '临时授权', refresh: true, ownWork: true },
  'pages/tauth/join': { title: '接受授权', refresh: true },

  'pages/zone/index': { title: '统计', refresh: true },
  'pages/zone/order': { title: '订单管理', refresh: true },
  'pages/zone/rule': { title: '区域规则', refresh: true },
  'pages/zone/edit': { title: '新建规则' },
  'pages/zone/user': { title: '区域用户', refresh: true },
  'pages/zone/dashboard': { title: '数据看板', refresh: true },

  'pages/zai/index': { title: 'AI助手', ownBar: true },

  'pages/live/live': { title: '直播间', ownBar: true, bar: black, background: '#000', userChange: 'stays' },
  'pages/live/list': { title: '直播列表', refresh: true, ownBar: true, bar: white },
} satisfies Record<string, PageRow>

/**
 * The union of the exact paths in the table, not just string. That works because the table is
 * checked with satisfies, which tests each row against PageRow and still keeps the literal keys;
 * declared as Record<string, PageRow> instead, its keyof would be string and any text would pass.
 * So a slip such as 'pages/mall/detial' in likelyNext fails the type check, and renaming or
 * removing a row shows up wherever the old path is used as a PageRoute. Paths that come in at run
 * time, from a push link for example, are plain strings and get no such check.
 */
export type PageRoute = keyof typeof pages

/**
 * Gets the code of one page in two fetches, one after the other, because the second needs the list
 * that the first brings. For 'pages/home/web' the first brings views.ts, whose pageFiles maps file
 * names to import functions, and the second uses the function under '../pages/home/web.vue'.
 * Nothing is remembered here: each call goes through both steps again, and if either fails, the
 * promise is rejected and the caller has to deal with it. The parameter is a plain string, so the
 * type does not ensure that the route is in the table.
 */
async function viewOf(route: string) {
  // Taken once, before the first fetch, and handed to both, so that the list and the page are
  // fetched with the same styles value. It depends on the route alone and not on which of the two
  // lists is used.
  const styles = stylesOfPage(route)
  // The import stands inside a function, so it starts when fetchCode calls that function and not
  // while the arguments are being put together. Both paths are written out as literals, which lets
  // the bundler split the two lists into separate chunks; a path put together from variables would
  // lose that. The choice has to agree with the globs: views.ts shuts out 'pages/mall/index' and
  // 'pages/mall/detail', so these must be in FIRST_PAGES, or they would be looked up in a list
  // that lacks them. A page that moves between the lists therefore needs FIRST_PAGES and the globs
  // changed together.
  const { pageFiles } = await fetchCode(() => (FIRST_PAGES.includes(route) ? import('./first-views') : import('./views')), styles)
  // The keys of a glob are paths relative to the folder of the module that holds it, hence the
  // '../' in front and the '.vue' behind: 'pages/mall/shopcart' is found as
  // '../pages/mall/shopcart.vue'. Upper and lower case count, as in 'pages/mall/scanPurchase'. The
  // value is a function that imports the page, since the glob is not eager, and it is passed on
  // without being called here. The exclamation mark only quiets the type check: a route without a
  // file would hand undefined to fetchCode. The first test in routes.test.ts compares routes and
  // files to keep that from happening.
  return fetchCode(pageFiles[`../${route}.vue`]!, styles)
}

/**
 * One loader for each row, made from the keys, so a new row in the table has its entry without a
 * change here. Each arrow function holds its own route and calls viewOf only when it is called
 * itself; building the whole map therefore costs no request. Writing viewOf(route) without the
 * arrow would start fetching every page as soon as this module loads. The keys are typed as plain
 * strings, so a lookup with an unknown path compiles and yields undefined; check for that where
 * the path comes from outside.
 */
export const pageViews: Record<string, PageView> = Object.fromEntries(Object.keys(pages).map((route) => [route, () => viewOf(route)]))

/** Where a buyer is likely to go next; the code of these is fetched while nothing else is going on. */
export const likelyNext: PageRoute[] = [
  'pages/mall/detail',
  'pages/home/placeorder',
  'pages/home/me',
  'pages/mall/index',
  'pages/mall/shopcart',
  'pages/mall/wholesale',
  'pages/mall/confirmcart',
  'pages/other/login',
  'pages/me/order/biglist',
]
