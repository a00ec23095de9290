/*
 * Gives the every-page test and the list tests their favourites pages, and fills the lists on the
 * server before they open.
 */
import type { Sample, SampleServer } from '../support/samples'

/**
 * Nine products are asked for, which is where the 9 in the expected totals comes from.
 */
const someProducts = async ({ api }: SampleServer): Promise<number[]> =>
  (await api<{ items: { id: number }[] }>('mall/getIndexAdProducts', { size: 9 })).items.map(({ id }) => id)

/**
 * Waits for one item before it adds the next, so the order of adding is that of the ids.
 */
async function keep(server: SampleServer, model: string, ids: number[]): Promise<void> {
  for (const objid of ids) await server.api('user/addUserCollection', { model, objid })
}

export const samples: Sample[] = [
  {
    address: '/pages/me/collection',
    as: 'buyer',
    shows: '共收藏: 9',
    prepare: async (server) => keep(server, 'product', await someProducts(server)),
  },
  {
    address: '/pages/me/collection?tab=supplier',
    as: 'buyer',
    shows: '阳光玫瑰园',
    prepare: (server) => keep(server, 'supplier', [11, 12, 14]),
  },
  {
    address: '/pages/me/hidepproduct',
    as: 'buyer',
    shows: '共屏蔽: 9',
    // Writes the blocked ids straight into the user's record instead of blocking product by
    // product.
    prepare: async (server) => void (await server.steer('user', { userexcludesuplierpproduct: await someProducts(server) })),
  },
  { address: '/pages/me/reccolumn', as: 'trader', shows: '共: 12个商品' },
]
