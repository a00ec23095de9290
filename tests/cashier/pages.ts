/*
 * One sample of the desk, filled before it opens: `prepare` fetches three goods, ten of each, and
 * `storage` places them both on the desk and in two parked sales.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  {
    address: '/pages/mall/scanPurchase',
    as: 'staff',
    shows: '小计：',
    still: true,
    async prepare({ api }) {
      const rows = [1011, 1014, 2010].map(async (pid) => ({ ...(await api('mall/getProductByScan', { pid })), quantity: 10 }))
      return { rows: await Promise.all(rows) }
    },
    storage: ({ rows }) => ({
      scanPurchase: rows,
      cashiersHideProducts: [
        { msg: '1', products: rows },
        { msg: '王姐', products: rows },
      ],
    }),
  },
]
