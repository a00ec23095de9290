/*
 * Adds and removes a user's favourites by replacing the items array in the user's slice. Model and
 * objid together identify an entry.
 */
import { favourites } from '../favourites'
import { signedIn, type Family } from '../family'

export const collection: Family = {
  'user/addUserCollection': ({ model, objid, title = '' }, context) => {
    const kept = favourites(context.world, signedIn(context))
    const others = kept.items.filter((each) => each.model !== model || each.objid !== Number(objid))
    // Adding a favourite again moves it to the front with a new time instead of doubling it.
    kept.items = [{ model, objid: Number(objid), title, added: Date.now() }, ...others]
    return {}
  },
  'user/delUserCollection': ({ ids, tag }, context) => {
    const kept = favourites(context.world, signedIn(context))
    // '3,,7' gives [3, 7]; without the filter, the empty piece would become id 0.
    const dropped = String(ids).split(',').filter(Boolean).map(Number)
    kept.items = kept.items.filter((each) => each.model !== tag || !dropped.includes(each.objid))
    return {}
  },
}
