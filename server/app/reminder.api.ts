/*
 * Keeps the reminders of each user in memory, where one call both sets and removes them.
 */
import type { ReminderRequest } from '../../src/types/app/reminder.api'
import { userSlice } from '../core/devices'
import { handle, signedIn } from '../core/handlers'

/** What a user wants to be reminded of, by key. */
const reminders = userSlice(() => new Map<string, Pick<ReminderRequest, 'name' | 'link'>>())

handle({
  '/api/updateUserSubscribe': ({ key, name, link, status }, context) => {
    const wanted = reminders(context.device, signedIn(context))
    // The status is the state before the tap: "1" removes the reminder, while "0" or nothing
    // stores it, replacing one with the same key.
    if (Number(status)) wanted.delete(key)
    else wanted.set(key, { name, link })
    return {}
  },
})
