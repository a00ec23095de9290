import { randomUUID } from 'node:crypto'
import { handle, signedIn } from '../core/handlers'

handle({
  'user/getAuthToken': (_request, context) => ({ userid: signedIn(context).id, token: randomUUID() }),
  // who names a form has the user asked; the marketplace's own pages need no consent
  'user/readyWebAppAuth': ({ tag }, context) => {
    signedIn(context)
    return tag ? { type: 'url', url: `/pages/other/appauth?tag=${encodeURIComponent(tag)}` } : { type: 'auth', auth: randomUUID() }
  },
})
