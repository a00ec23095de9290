/*
 * Serves endorsers, who edit their profile and endorsements and see their earnings, and the users
 * who open an endorsement. `viewOf` joins a stored endorsement with its offer, the endorser's
 * profile and the totals from `tradeOf`. Changes pass through `mine` or `endorser`, which bind
 * them to the signed-in account.
 */
import { addMoney, multiplyMoney } from '../../src/services/format/money'
import type { EndorsedProduct, EndorsedTrade } from '../../src/types/endorsers/endorser.api'
import { offers } from '../collect/offers'
import { daysAgo, handle, paged, Refusal, signedIn, type Context } from '../core/handlers'
import { accountById } from '../core/session'
import { endorsements, mayEndorse, profiles, type Endorsement } from './endorsements'

/** the endorser's share, percent */
const RATE = 3

/**
 * Counts each buyer once but adds up every purchase. Sales of 1000 at 3 percent give an income of
 * 30.
 */
function tradeOf(sales: Endorsement['sales']): EndorsedTrade {
  const totalprice = addMoney(...sales.map(({ sumprice }) => sumprice))
  return {
    buyercount: new Set(sales.map(({ buyer }) => buyer)).size,
    quantity: sales.reduce((sum, { quantity }) => sum + quantity, 0),
    totalprice,
    income: multiplyMoney(totalprice, RATE / 100),
  }
}

/**
 * Takes `by` and `sales` out of the copied fields, so the reply holds totals but no single buyers.
 */
function viewOf(context: Context, { by, sales, ...endorsement }: Endorsement): EndorsedProduct {
  // An offer that is no longer found leaves `collectproduct` undefined instead of failing the
  // whole list.
  const offer = offers(context).find(({ id }) => id === endorsement.collectproduct_id)
  return {
    ...endorsement,
    ...tradeOf(sales),
    finalinrate: RATE,
    spokesman: profiles(context.device, accountById(context.device, by)!),
    collectproduct: offer && { ...offer, is_saling: offer.stock > 0 },
  }
}

function endorser(context: Context) {
  const account = signedIn(context)
  if (!mayEndorse(account)) throw new Refusal('您暂无达人资格')
  return account
}

/**
 * Asks for a sign-in only, whereas `endorser` also demands VIP status.
 */
function mine(context: Context): Endorsement[] {
  const { id } = signedIn(context)
  return endorsements(context.device).filter(({ by }) => by === id)
}

/**
 * Searched within `mine`, somebody else's endorsement is refused just like an unknown id.
 */
function withId<T extends { id: number }>(records: T[], id: unknown): T {
  const found = records.find((each) => each.id === Number(id))
  if (!found) throw new Refusal('商品不存在')
  return found
}

const endorsementOf = (context: Context, cpid: unknown) => mine(context).find(({ collectproduct_id }) => collectproduct_id === Number(cpid))

function endorse(context: Context, cpid: unknown): Endorsement {
  const all = endorsements(context.device)
  // The new record is evaluated before `unshift` runs, so a refusal for a missing VIP status or an
  // unknown product leaves the list unchanged. Its words are filled in by the save call.
  all.unshift({
    id: all.length + 1,
    by: endorser(context).id,
    collectproduct_id: withId(offers(context), cpid).id,
    created: daysAgo(0),
    click: 0,
    sales: [],
  })
  return all[0]!
}

handle({
  'presell/readyCollectionProductSpoke': ({ cpid }, context) => {
    const [account, known] = [signedIn(context), endorsementOf(context, cpid)]
    return { spokesman: mayEndorse(account) ? { id: account.id } : null, product: known ? { id: known.id } : null }
  },
  'presell/getCollectionSpokesMan': (_request, context) => {
    const account = signedIn(context)
    // Sales of all the user's endorsements are joined before counting, so someone who bought
    // through two of them is one buyer.
    return mayEndorse(account) ? { ...profiles(context.device, account), ...tradeOf(mine(context).flatMap(({ sales }) => sales)) } : null
  },
  'presell/saveCollectionSpokesMan': ({ name, slogan, intro, logo }, context) =>
    Object.assign(profiles(context.device, endorser(context)), { name, slogan, intro, logo }),
  'presell/getCollectionSpokeProducts': (request, context) =>
    paged(
      mine(context).map((each) => viewOf(context, each)),
      request,
    ),
  'presell/getCollectionSpokeProductDetail': ({ cspid }, context) => {
    // Looks through everybody's endorsements, since visitors open this too, even without signing
    // in.
    const endorsement = withId(endorsements(context.device), cspid)
    // The endorser gets the full view with earnings, and the visit does not count as a click.
    if (endorsement.by === context.device.account?.id) return viewOf(context, endorsement)
    // Raised before `viewOf` copies the record, so the reply already includes this visit.
    endorsement.click++
    // what it earns is the endorser's own business
    const { id, title, intro, video, images, click, spokesman, collectproduct } = viewOf(context, endorsement)
    return { id, title, intro, video, images, click, spokesman, collectproduct }
  },
  'presell/getCollectionSpokeProduct': ({ cspid }, context) => {
    const { id, title, intro, video, images, collectproduct_id } = withId(mine(context), cspid)
    return { id, title, intro, video, images, collectproduct_id }
  },
  'presell/getCollectionProduct': ({ cpid }, context) => withId(offers(context), cpid),
  'presell/saveCollectionSpokeProduct': ({ id, collectproduct_id, title, intro, video, images }, context) => {
    // An `id` must be one of the user's own. Without it, an existing endorsement of the product is
    // reused and a new one made only if there is none, so saving twice does not duplicate it.
    const endorsement = id ? withId(mine(context), id) : (endorsementOf(context, collectproduct_id) ?? endorse(context, collectproduct_id))
    // The product is not among the fields written, so an endorsement stays with the one it was
    // made for.
    Object.assign(endorsement, { title, intro, video, images })
    return { id: endorsement.id }
  },
})
