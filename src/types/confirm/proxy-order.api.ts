/** What staff have put together for a customer, as the one sees it who pays. */
export interface ProxyOrderSummary {
  /** kinds of products */
  count: number
  /** bundles */
  totalquantity: number
  /** kg */
  weight: number
  /** goods, yuan */
  sumprice: number
  /** the buyer's service commission, yuan */
  buyercomm: number
  /** prepaid short-haul logistics, yuan */
  transfee?: number | null
  /** there is a logistics rule */
  advanceruledata?: object | null
  /** free of commission */
  isvip?: boolean | number
  cartitems?: ProxyOrderLine[] | null
  /** the signed-in user pays it as an order of their own */
  loginuser?: boolean | number
  zrid?: number | string
}

export interface ProxyOrderLine {
  productname: string
  attrtext?: string
  suppliername?: string
  /** bundles */
  quantity: number
  /** yuan per bundle */
  price: number
}

declare module '../contract' {
  interface ApiContract {
    /** puts the goods on the customer's purchase list, as the rows `cids`; a visitor learns only as whom to sign in */
    'mall/confirmMakeorder': Call<
      { key: string },
      { zrid?: number | string; whid?: number; cids?: string; otherinfo?: string; telphone?: string }
    >
    'mall/newconfirmMakeorder': Call<{ key: string }, ProxyOrderSummary>
  }
}
