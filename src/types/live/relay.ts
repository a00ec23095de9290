import type { RoomRole } from './room'

/** What the live rooms' relay and its clients tell each other, on the bus channel "live". */

export interface Peer {
  /** one for each connection */
  peer: number
  userId: string
}

/** A step in setting up the connection on which `publisher` sends. */
export interface Signal {
  publisher: number
  description?: { type: 'offer' | 'answer' | 'pranswer' | 'rollback'; sdp?: string }
  candidate?: object
}

/** Who has sent it, and as what, is set by the relay, and can be trusted. */
export type GroupMessage = { from: string; role: RoomRole; nick?: string } & GroupContent
export type GroupContent = { type: 'text'; payload: { text: string } } | { type: 'custom'; payload: { extension: string; data: string } }

export interface RelayEvents {
  entered: Peer
  /** a connection has ended; its user may come back */
  dropped: Peer
  /** a user is gone for good */
  left: { userId: string }
  signal: Peer & Signal
  messages: GroupMessage[]
}

/** code of a message to a group that the sender is not in */
export const NOT_IN_GROUP = 2101
