/*
 * Handles a user's lists: favourite products and suppliers, blocked products and the own column.
 * Favourite and blocked products start as ids and pass through bySupplier, which groups them; the
 * column shows single products in the trader's order. Paging comes last, after filtering and
 * sorting. Unblocking goes through setBlocked, while the column is changed directly in its slice.
 */
import type { SupplierGroup } from '../../src/types/favourites/lists.api'
import type { Product } from '../../src/types/product/product'
import { Refusal, handle, paged, signedIn, type Context } from '../core/handlers'
import { suppliers } from '../product/catalogue/sellers'
import { favourites } from '../product/favourites'
import { products, stationsOf } from '../product/products'
import { blockedProducts, setBlocked } from './blocked'
import { columnOf } from './column'

function bySupplier({ device }: Context, ids: number[], request: { page?: number; size?: number }) {
  // Ids that no longer have a product drop out here.
  const goods = ids.flatMap((id): Product | [] => products(device).get(id) ?? [])
  const groups = suppliers.flatMap((supplier): SupplierGroup | [] => {
    const product = goods.filter((each) => each.supplier!.id === supplier.id)
    return product.length ? { supplier: { ...supplier, warehouse: stationsOf(product) }, product } : []
  })
  // Pages are cut by supplier, but count is the number of products: 5 products of 2 suppliers make
  // 2 rows and a count of 5.
  return { ...paged(groups, request), count: goods.length }
}

const kept = (context: Context, kind: string): number[] =>
  favourites(context.device, signedIn(context)).items.flatMap(({ model, objid }) => (model === kind ? objid : []))

handle({
  'user/getUserCollectionproduct': (request, context) => bySupplier(context, kept(context, 'product'), request),
  'user/getUserCollectionsupplier': (request, context) => {
    const goods = [...products(context.device).values()]
    // Starts from the kept ids, not from suppliers, to preserve the order of the favourites.
    const listed = kept(context, 'supplier').flatMap((id) => suppliers.filter((supplier) => supplier.id === id))
    return paged(
      listed.map((supplier) => ({ ...supplier, warehouse: stationsOf(goods.filter((each) => each.supplier!.id === supplier.id)) })),
      request,
    )
  },

  'user/getHideSupplierPProduct': (request, context) => bySupplier(context, blockedProducts(signedIn(context)), request),
  'user/delHideSupplierPProduct': ({ pids }, context) => {
    // Wrapping and flattening lets pids be a single id or an array.
    for (const pid of [pids].flat()) setBlocked(context.device, signedIn(context), Number(pid), false)
    return {}
  },

  'user/getUserReccolumProduct': (request, context) => {
    // Places without a number go last; Number('') would be 0 and put them first.
    const rank = (ordering: string) => (ordering === '' ? Number.MAX_SAFE_INTEGER : Number(ordering))
    // Copied because sort works in place and would reorder the stored places.
    const rows = [...columnOf(context.device, signedIn(context)).places]
      .sort((a, b) => rank(a.ordering) - rank(b.ordering))
      .flatMap(({ recid, pid, ordering }) => {
        const product = products(context.device).get(pid)
        return product ? [{ ...product, recid, rpordering: ordering }] : []
      })
    return paged(
      rows.filter(({ name }) => name.includes(request.q__product__name__icontains ?? '')),
      request,
    )
  },
  'user/setReProduct': ({ reps, action }, context) => {
    const column = columnOf(context.device, signedIn(context))
    // All ids are matched to places before anything changes, so a refusal below leaves the column
    // as it was.
    const changes = reps.map(({ id, ordering }) => ({ place: column.places.find(({ recid }) => recid === id), ordering: String(ordering) }))
    if (changes.some(({ place }) => !place)) throw new Refusal('商品不在您的专区中')
    // Accepts digits or nothing: '12' and '' pass, '-1' and '1.5' do not. An empty text takes the
    // number away again.
    if (action === 'ordering' && changes.some(({ ordering }) => !/^\d*$/.test(ordering))) throw new Refusal('排序须为整数')
    for (const { place, ordering } of changes) {
      // Any action other than ordering removes the places.
      if (action === 'ordering') place!.ordering = ordering
      else {
        column.places = column.places.filter((each) => each !== place)
        const product = products(context.device).get(place!.pid)
        // The mark sits on the product itself, so it has to be cleared along with the place.
        if (product) product.collectrec = false
      }
    }
    return {}
  },
})
