/*
 * Serves the inbox by date range and marks messages as read, changing the stored objects
 * themselves.
 */
import { handle, paged, signedIn, timeValue } from '../core/handlers'
import { inboxOf } from './inbox'

handle({
  'user/getMessageList': ({ q__created__gte: first, q__created__lte: last, ...request }, context) =>
    paged(
      inboxOf(context.device, signedIn(context)).filter(({ created }) => {
        const { date } = timeValue(created.timestamp * 1000)
        // Compares date strings, so both end days count; a missing bound leaves that side open.
        return (!first || date >= first) && (!last || date <= last)
      }),
      request,
    ),
  'user/markMessages': ({ ids }, context) => {
    // Without ids the whole inbox is marked.
    for (const message of inboxOf(context.device, signedIn(context)))
      if (!ids || ids.split(',').includes(String(message.id))) message.isreaded = true
    return {}
  },
})
