import type { ApiName } from '@/types/contract'
import type { UNSHOWN } from './unshown'

/** Stands for whatever is paid, in whichever way. */
export const PAYMENT = 'payment'
/** Stands for whatever makes somebody else the buyer, or lets him buy in another zone. */
export const BUYER = 'buyer'
/** Stands for becoming a VIP, whose prices are lower. */
export const VIP = 'vip'

export interface Subject {
  /** what changes its records */
  acts: (ApiName | typeof PAYMENT | typeof BUYER | typeof VIP)[]
  /** loads that change them too: what they answer counts as read */
  reads?: ApiName[]
  /** what shows them; a load that only fills a form is none of these */
  shown: ApiName[]
}

/** What moves money into the user's wallet, or out of it. */
const BALANCE = [
  PAYMENT,
  'user/drawMoney',
  'user/transeRebateMoney',
  'user/doOrdersAction',
  'user/actionApplyAftersales',
  'presell/cancelPresellOrder',
  'shop/handleAftersales',
  'florist/saveFloristTransOrder',
  'florist/acceptBarginItem',
  'florist/cancleTransOrder',
  'florist/replyCancelRequest',
  'florist/receiveGoods',
] as const

/**
 * Which acts make untrue what a page has loaded. A new API name that changes or shows something gets its place here. None
 * have goods on sale, whose prices and stocks change all the time; purchase lists, which load whenever they are shown; and
 * what only the page itself changes.
 */
export const SUBJECTS = [
  // the signed-in user: the data, the balance and the points
  {
    acts: [
      ...BALANCE,
      'user/saveUserInfo',
      'user/saveRealNameInfo',
      'user/daySign',
      'user/hideSupplierPProduct',
      'user/delHideSupplierPProduct',
    ],
    shown: ['user/getUserInfo'],
  },
  {
    acts: ['user/markMessages', 'user/removeUserApp'],
    shown: ['user/getProfile'],
  },
  // the buyer's orders
  {
    acts: [
      PAYMENT,
      'mall/doMakeOrder',
      'mall/doMakeOrderPfm',
      'user/doOrdersAction',
      'user/doBigorderReceive',
      'user/addOrderComment',
      'user/saveApply',
      'user/cancelAftersales',
      'user/changeAftersales',
      'user/actionApplyAftersales',
      'user/doInvoiceByOrder',
      'user/hideSupplierPProduct',
      'user/doBatchStockOrder',
      'user/sendBigOrderFeedback',
      'new/sendBigOrderFeedback',
    ],
    shown: [
      'user/getBigorderList',
      'user/getBigorderDetail',
      'user/getOrderDetail',
      'user/getAftersales',
      'user/getOrderAftersales',
      'user/getBigOrderFeedback',
      'user/getInvoiceOrder',
      'user/getBigorderInvoiceDetail',
      'user/getBigOrderRuku',
      'presell/getCollectOrder',
      'pickup/getBigOrdersDelivery',
    ],
  },
  // the purchase list, as other pages count it: it loads itself whenever it is shown
  {
    acts: [PAYMENT, 'mall/doMakeOrder', 'mall/doMakeOrderPfm', 'user/delShopCart'],
    shown: ['mall/getShopcart'],
  },
  // orders of supplies
  {
    acts: [
      PAYMENT,
      'shop/createOrderByShopCarts',
      'shop/ordersAction',
      'shop/addOrderComment',
      'shop/saveAftersalesApply',
      'shop/cancelAftersales',
      'shop/handleAftersales',
    ],
    shown: ['shop/getOrders', 'shop/getOrderDetail', 'shop/getOrderAftersales'],
  },
  // goods stored or ordered before they are there
  {
    acts: [PAYMENT, 'presell/cancelPresellOrder'],
    shown: ['pre/getPrestoreOrder', 'presell/getPresellOrder'],
  },
  // demand orders, and what comes in for them
  {
    acts: [
      'trans/doOrderAction',
      'trans/editTransferOrder',
      'trans/editTransferItem',
      'trans/editTransferItems',
      'trans/delTransferItemRec',
      'trans/batchSynProductStocks',
      'trans/batchIntProduct',
      'trans/batchSynProductPrice',
    ],
    shown: ['trans/getTransferOrderList', 'trans/getTransferOrder', 'trans/getTransferOrderitemList'],
  },
  // the florists' transfer hall
  {
    acts: [
      PAYMENT,
      'florist/saveFloristTransOrder',
      'florist/saveFloristRobItem',
      'florist/deleteBarginItem',
      'florist/acceptBarginItem',
      'florist/cancleTransOrder',
      'florist/replyCancelRequest',
      'florist/revokeCancel',
      'florist/sendGoods',
      'florist/receiveGoods',
    ],
    shown: ['florist/getRobTransOrder', 'florist/getSendTransOrder', 'florist/getFloristTransOrderDetail'],
  },
  // money
  {
    acts: [...BALANCE, 'user/doBigorderReceive'],
    shown: [
      'user/getMoneylogList',
      'user/getMoneyLog',
      'user/getDepositOrder',
      'user/getUserInfoOther',
      'rbt/getRbtMoneyLog',
      'rbt/getVipInviteDetail',
      'pay/getMoneyPayTypes',
      'pay/readyExPay',
      'pay/checkExPay',
    ],
  },
  {
    acts: ['user/saveBankcard', 'user/delBankcard', 'user/fastPayAgreeConfirm', 'user/fastPayUnbind'],
    shown: ['user/getBankcardList', 'user/getBankcardDetail', 'pay/getMoneyPayTypes'],
  },
  // coupons: of the buyer, and those that a seller has issued
  {
    acts: [PAYMENT, 'user/pickCouponPromotion', 'user/makeCouponPacketV2'],
    shown: [
      'user/getUsercouponList',
      'user/getUsercouponDetail',
      'user/getCouponpromoteList',
      'user/getCouponpromoteDetail',
      'user/getUserInfoOther',
    ],
  },
  {
    acts: ['sup/actionSupCoupon', 'sup/createSupCoupon', 'shop/createSupCoupon'],
    shown: ['sup/getSupCoupon', 'shop/getSupCoupon'],
  },
  // points and membership
  {
    acts: [PAYMENT, 'user/daySign'],
    shown: [
      'score/getScoremallIndexData',
      'score/getProductDetail',
      'score/getScoreLog',
      'score/getOrderList',
      'user/getUserNewInfo',
      'user/getUservipInfo',
    ],
  },
  // one product: its stock, and whether it is a favourite
  {
    acts: [PAYMENT, 'mall/doMakeOrder', 'mall/doMakeOrderPfm', 'user/addUserCollection', 'user/delUserCollection'],
    shown: ['mall/getProductdetail'],
  },
  // favourites, blocked varieties, the own columns
  {
    acts: ['user/addUserCollection', 'user/delUserCollection'],
    shown: ['user/getUserCollectionproduct', 'user/getNewFrequently', 'user/getUserCollectionsupplier', 'user/getUserInfoOther'],
  },
  {
    acts: ['user/hideSupplierPProduct', 'user/delHideSupplierPProduct'],
    shown: ['user/getHideSupplierPProduct', 'user/getNewFrequently'],
  },
  {
    acts: ['user/setReProduct', 'user/addProductToReccolumn'],
    shown: ['user/getUserReccolumProduct', 'user/getUserReccolumn'],
  },
  // the user's own records
  {
    acts: ['user/saveAddress', 'user/setDefaultAddress', 'user/delAddresses'],
    shown: ['user/getAddresses'],
  },
  {
    acts: ['user/addWorkOrder', 'user/changeWorkOrder'],
    shown: ['user/getWorkorderList', 'user/getWorkorderDetail'],
  },
  {
    acts: ['user/delTAuth', 'user/readyTAuthJoin'],
    shown: ['user/getTAuthList'],
  },
  {
    acts: ['user/saveUserPrinter', 'user/delUserPrinter'],
    shown: ['user/getPrinterList', 'pickup/getUserPrinterlist'],
  },
  // pickup sites
  {
    acts: ['user/saveApply', 'user/setPickupsiteInfo'],
    shown: ['user/getUserPickupsitelist', 'user/getApplyPickupsite'],
  },
  {
    acts: ['pickup/doOrders', 'pickup/pickupSiteFee', 'pickup/updateOrderScan'],
    shown: ['pickup/getBigOrder', 'pickup/getBigOrderDetail'],
  },
  // group purchases that the user speaks for
  {
    acts: ['presell/saveCollectionSpokesMan', 'presell/saveCollectionSpokeProduct'],
    shown: ['presell/getCollectionSpokesMan', 'presell/getCollectionSpokeProducts', 'presell/getCollectionSpokeProductDetail'],
  },
  // the merchants' offices
  {
    acts: ['sup/bindDMProduct', 'sup/delDMProductBinds', 'sup/saveProductVideo', 'supmng/setProducts'],
    shown: ['sup/getDMProducts', 'sup/getDMProductBinds'],
  },
  {
    acts: ['orig/saveOriginProduct', 'orig/saveOriginProducts', 'orig/saveOriginPriceRule'],
    shown: ['orig/getOriginProducts', 'orig/getOriginPriceRules'],
  },
  {
    acts: ['sup/saveScanRecord'],
    shown: ['sup/getSignData'],
  },
  {
    acts: ['sup/setOrderItemRecordData'],
    shown: ['sup/getBigOrderList'],
  },
  {
    acts: [PAYMENT, 'supmng/saveAdPositionOrder'],
    shown: ['supmng/getAdPositionProducts', 'supmng/getAdPositionOrder', 'supmng/getAdPositionOrderDetail'],
  },
  {
    acts: ['zone/saveZoneRule', 'zone/deleteZoneRule'],
    shown: ['zone/getZoneRules'],
  },
  {
    acts: ['zone/saveZoneUser'],
    shown: ['zone/getZoneUsers', 'zone/getDashboardUsers'],
  },
  // the social feed
  {
    acts: ['social/saveInfo', 'social/deleteInfo', 'social/setInfoTop', 'social/setInfoPermission', 'social/voteup'],
    shown: [
      'social/getInfoList',
      'social/getInfoDetail',
      'social/getInfoNumber',
      'social/getProduction',
      'social/getPrivacyInfo',
      'social/getVotedupInfo',
      'social/getSocialUserInfo',
    ],
  },
  {
    acts: ['social/follow', 'social/setUserPermission', 'social/setSocialCover'],
    shown: ['social/getSocialUserInfo', 'social/getFollowInfo', 'social/getInfoDetail'],
  },
  {
    acts: [PAYMENT, 'social/saveComment', 'social/actionComment'],
    shown: ['social/getInfoDetail'],
  },
  // unread news
  {
    acts: [],
    reads: ['social/getComments', 'social/getVoteups', 'social/getFollowInfo'],
    shown: ['social/getSocialUserInfo', 'social/getInfoDetail', 'user/getUserInfoOther'],
  },
  // what a visitor has been shown as well: goods and their prices, and what a user has marked
  {
    acts: [BUYER, VIP],
    shown: [
      'mall/getIndexData',
      'mall/getIndexAdProducts',
      'mall/getIndexOrderStatis',
      'mall/getHourSupIndex',
      'mall/getMallProducts',
      'mall/getMallClassify',
      'mall/getProductdetail',
      'mall/getSupplierInfoData',
      'mall/getSupplierProducts',
      'mall/getSupplierSearch',
      'mall/getRecColumn',
      'mall/getRecColumnProducts',
      'mall/getPromoteProducts',
      'mall/getRecProducts',
      'mall/getSecProducts',
      'mall/getSecProductsV2',
      'mall/getSecShopProducts',
      'mall/getRoomList',
      'mall/getCollectProducts',
      'mall/getFastMallProducts',
      'pfm/getPFMProducts',
      'pre/getPrestoreProducts',
      'presell/getPresellProducts',
      'shop/getMallShop',
      'shop/getProductDetail',
      'shop/getProductsByShop',
      'score/getScoremallIndexData',
      'score/getProductDetail',
      'user/getCouponpromoteList',
      'user/getCouponpromoteDetail',
      'user/getFrequently',
      'user/getNewFrequently',
      'user/getUserCollectionproduct',
      'user/getUserReccolumProduct',
      'user/getSupCoupon',
      'user/getUservipInfo',
      'social/getInfoList',
      'social/getInfoDetail',
      'social/getSocialUserInfo',
      'live/getLiveRoomList',
    ],
  },
  // an order that waits for its buyer, who may have become a VIP for it
  {
    acts: [VIP],
    shown: ['mall/getConfirmCart', 'mall/getHourConfirmCart', 'pfm/getConfirmCart', 'presell/getPresellProduct'],
  },
  {
    acts: ['live/addProductToRoom', 'live/doProductsAction'],
    shown: ['live/getProductList'],
  },
  // live rooms: marked, or closed by a host who leaves
  {
    acts: ['live/doUserLiveRoomAction', 'live/leaveLiveRoom'],
    shown: ['live/getLiveRoomList'],
  },
] as const satisfies Subject[]

type Known = (typeof SUBJECTS)[number]

/** What may be sent for the user: each name has its place above, or changes nothing that is shown. */
export type SentName = Extract<Known['acts'][number] | Known['shown'][number], ApiName> | (typeof UNSHOWN)[number]
