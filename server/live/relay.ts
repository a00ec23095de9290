/*
 * Relays connection signals and group chat between the phones in a live room. A member first gets
 * a signature over the API, then logs in with it on a bus connection, and from then on the methods
 * act for that connection's client. Being in the room and being in its chat group are separate
 * flags, with separate hearers. A member whose connection drops is given some time to return
 * before the room counts them as gone.
 */
import { randomUUID } from 'node:crypto'
import { NOT_IN_GROUP, type GroupContent, type Peer, type RelayEvents, type Signal } from '../../src/types/live/relay'
import { busMethods, type Connection } from '../core/bus'
import { Refusal } from '../core/handlers'
import { leave, roleIn, roomIdOf, userIdOf, type StoredRoom } from './rooms'

/** Brings the phones of a room together: it passes on what sets up their connections, and their group's messages. */

interface Ticket {
  room: StoredRoom
  member: number
}

interface Client extends Ticket {
  connection: Connection
  /**
   * Unset until updateProfile is called, so earlier messages go out without a name.
   */
  nick?: string
  inRoom: boolean
  inGroup: boolean
}

const MOST_TICKETS = 5000
/** ms for which a member whose connection broke is waited for */
const GRACE = 10_000
/** the same for a host whose room has been opened: his phone may go before it stands */
const COMING = 30_000

const tickets = new Map<string, Ticket>()
const clients = new Map<Connection, Client>()

/** Admits one member to one room. */
export function userSigFor(room: StoredRoom, member: number): string {
  // Logging in does not use the ticket up, so a member whose connection broke can log in on a new
  // one with the same signature.
  const sig = randomUUID()
  if (member === room.host) awaitMember({ room, member }, COMING)
  tickets.set(sig, { room, member })
  // A Map keeps the order of insertion, so its first key is the oldest ticket. The 5001st ticket
  // pushes out the first.
  if (tickets.size > MOST_TICKETS) tickets.delete(tickets.keys().next().value!)
  return sig
}

const peerOf = ({ connection, member }: Client): Peer => ({ peer: connection.cid, userId: userIdOf(member) })
/**
 * The other clients of the same room, never the client itself. Senders therefore get no copy of
 * what they send.
 */
const beside = (client: Client, where: 'inRoom' | 'inGroup') =>
  [...clients.values()].filter((other) => other !== client && other.room === client.room && other[where])

function tell<K extends keyof RelayEvents>(hearers: Client[], tag: K, data: RelayEvents[K]): void {
  for (const { connection } of hearers) connection.socket.send(JSON.stringify({ type: 'data', tag, data }))
}

function exit(client: Client, grace: number): void {
  // Makes a second exit harmless: when the connection closes after exitRoom, the wait of 0 ms is
  // not replaced by one of 10 seconds.
  if (!client.inRoom) return
  client.inRoom = false
  tell(beside(client, 'inRoom'), 'dropped', peerOf(client))
  awaitMember(client, grace)
}

/** A member who is not in the room by then has left it. */
function awaitMember({ room, member }: Ticket, time: number): void {
  // There is one timer for a member in a room, and a new wait replaces the old. A host who drops
  // out 5 seconds after loading the room is then waited for 10 seconds more, not the remaining 25.
  clearTimeout(room.awaited.get(member))
  const timer = setTimeout(() => {
    // Looked up when the timer fires, not when it is set, so a member who came back in time, even
    // on another connection, is found and stays.
    const inside = [...clients.values()].filter((client) => client.room === room && client.inRoom)
    if (inside.some((client) => client.member === member)) return
    leave(room, member)
    tell(inside, 'left', { userId: userIdOf(member) })
  }, time)
  // unref lets the process end without waiting for this timer.
  room.awaited.set(member, timer.unref())
}

/**
 * Hands back the room, so that a caller can check and change it in one expression; a refusal comes
 * before the change.
 */
function asHost({ room, member }: Client): StoredRoom {
  if (member !== room.host) throw new Refusal('只有主播可以管理群组')
  return room
}

function withGroup(client: Client): Client {
  if (!client.room.hasGroup) throw new Refusal('群组不存在', 10010)
  return client
}

const methods: Record<string, (client: Client, data: any) => unknown> = {
  enterRoom(client) {
    // Taken before the flag is set, and used twice: these clients hear of the newcomer, and the
    // newcomer gets them as peers.
    const others = beside(client, 'inRoom')
    client.inRoom = true
    tell(others, 'entered', peerOf(client))
    return { self: client.connection.cid, peers: others.map(peerOf) }
  },
  exitRoom: (client) => exit(client, 0),
  signal(client, { to, publisher, description, candidate }: Signal & { to: number }) {
    // A signal reaches one connection, named by its cid. If the sender or the receiver is not in
    // the room, it is dropped without an error.
    const hearers = client.inRoom ? beside(client, 'inRoom').filter(({ connection }) => connection.cid === to) : []
    tell(hearers, 'signal', { ...peerOf(client), publisher, description, candidate })
  },
  updateProfile: (client, { nick }) => void (client.nick = String(nick)),
  searchGroup: (client) => void withGroup(client),
  createGroup: (client) => void (asHost(client).hasGroup = true),
  joinGroup: (client) => void (withGroup(client).inGroup = true),
  quitGroup: (client) => void (client.inGroup = false),
  dismissGroup(client) {
    asHost(client).hasGroup = false
    // The client is added by hand because beside() leaves it out.
    for (const each of [client, ...beside(client, 'inGroup')]) each.inGroup = false
  },
  send(client, { type, payload }: GroupContent) {
    if (!client.inGroup) throw new Refusal('不在群组中', NOT_IN_GROUP)
    // Being muted holds back messages of type "text"; other types still pass.
    if (type === 'text' && client.room.muted.has(client.member)) throw new Refusal('已被禁言', 10017)
    tell(beside(client, 'inGroup'), 'messages', [
      {
        ...({ type, payload } as GroupContent),
        from: userIdOf(client.member),
        role: roleIn(client.room, client.member),
        nick: client.nick,
      },
    ])
  },
}

busMethods.live = {
  login({ userID, userSig }, connection) {
    const ticket = tickets.get(userSig)
    // A connection can log in once; a second login on it is turned down even with a valid
    // signature.
    if (!ticket || userID !== userIdOf(ticket.member) || clients.has(connection)) return { code: 70001, msg: '签名无效' }
    const client = { ...ticket, connection, inRoom: false, inGroup: false }
    clients.set(connection, client)
    connection.socket.on('close', () => {
      exit(client, GRACE)
      clients.delete(connection)
    })
    return { code: 0 }
  },
}

// Wraps each method for the bus: it finds the client of the connection, checks the room and puts
// the result into a reply with code 0.
for (const [name, method] of Object.entries(methods)) {
  busMethods.live[name] = (data, connection) => {
    const client = clients.get(connection)
    // Calls may name the room as roomId or groupId, and both must be the number from roomIdOf,
    // such as 9002 for room 2. A call that names neither is taken to mean the client's own room.
    const named = data?.roomId ?? data?.groupId
    if (!client || (named && Number(named) !== roomIdOf(client.room))) return { code: 70002, msg: '没有权限' }
    try {
      return { code: 0, data: method(client, data) }
    } catch (error) {
      // A refusal becomes a reply with its code; other errors are passed on.
      if (error instanceof Refusal) return { code: error.code, msg: error.msg }
      throw error
    }
  }
}

/** Many chat lines at once, as in a crowded room. */
export function crowd(room: StoredRoom, lines: number): void {
  const hearers = [...clients.values()].filter((client) => client.room === room && client.inGroup)
  for (let line = 1; line <= lines; line++)
    tell(hearers, 'messages', [
      {
        type: 'text',
        from: `guest${line % 50}`,
        role: 'audience',
        nick: `花友${line % 50}`,
        payload: { text: `[action:text]第${line}条[玫瑰]` },
      },
    ])
}
