import type { Account } from '../core/accounts'
import { now } from '../core/clock'
import { marketSlice, type Device } from '../core/devices'

export type Scope = { target: 'scanorder'; boid: number } | { target: 'deliveryorder'; date: string; pickupsites: number[] }

/** What a key opens. */
export interface Invitation {
  granter: Account
  scope: Scope
  subtitle?: string
  /** ms */
  ends: number
}

export interface Acceptance {
  id: number
  invitation: Invitation
  grantee: Account
  /** when the grantee last came in, ms */
  last: number
  /** it is kept, so that the same key does not let him in again */
  withdrawn?: boolean
}

export const grantBook = marketSlice(() => ({ invitations: new Map<string, Invitation>(), accepted: [] as Acceptance[] }))

/** What a user may do for others just now. */
export const grantsHeld = (device: Device, account: Account): Invitation[] =>
  grantBook(device)
    .accepted.filter(({ grantee, withdrawn, invitation }) => grantee.id === account.id && !withdrawn && invitation.ends > now())
    .map(({ invitation }) => invitation)
