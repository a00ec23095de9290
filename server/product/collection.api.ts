/*
 * Handlers that add to and delete from the signed-in user's favourites. Both replace the items
 * array of the list that isFavourite reads.
 */
import { now } from '../core/clock'
import { signedIn, handle } from '../core/handlers'
import { favourites } from './favourites'

handle({
  'user/addUserCollection': ({ model, objid, title = '' }, context) => {
    const kept = favourites(context.device, signedIn(context))
    // Adding a pair of model and objid again drops its old entry, so it stays unique and moves to
    // the front with the new title and time.
    const others = kept.items.filter((each) => each.model !== model || each.objid !== Number(objid))
    kept.items = [{ model, objid: Number(objid), title, added: now() }, ...others]
    return {}
  },
  'user/delUserCollection': ({ ids, tag }, context) => {
    const kept = favourites(context.device, signedIn(context))
    // Empty pieces go before Number would make them 0: '12,,15' gives [12, 15].
    const dropped = String(ids).split(',').filter(Boolean).map(Number)
    kept.items = kept.items.filter((each) => each.model !== tag || !dropped.includes(each.objid))
    return {}
  },
})
