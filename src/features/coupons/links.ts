export const HALL = '/pages/mall/index'

const STORES: Record<string, string | undefined> = { supplier: '/pages/mall/supplier', shop: '/pages/shop/store' }

/** The page of a supplier or of a flagship store; none for a store of another kind. */
export const storeLink = (tag: string | undefined, id: number): string | undefined => STORES[tag ?? ''] && `${STORES[tag!]}?id=${id}`
