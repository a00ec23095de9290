declare module '../contract' {
  interface ApiContract {
    /** puts a supplies product on the supplies cart; `sku` is its variant as JSON text */
    'shop/addShopCart': Call<
      { product_id: number; sku: string | null; price: number; quantity: number; autoadd: boolean; cartinfo: true },
      { item?: { id: number } | null }
    >
    /** several variants at once, as the JSON text of a list of { product_id, quantity, sku } */
    'shop/addShopCarts': Call<{ itemsjson: string }, { items?: { id: number }[] | null }>
  }
}

export {}
