/*
 * Links one phone with the others of a room over WebRTC, while the relay carries the offers,
 * answers and candidates. When the relay is ready the room is entered and its peers are published
 * to; later arrivals follow as they are announced. Two tables keep the connections apart by who
 * publishes. Whatever changes connections on a relay event goes through one promise queue, so a
 * step starts only when the one before has settled. Tracks and bitrate act at once on open
 * connections and are remembered for later ones.
 */
import type { Peer, Signal } from '@/types/live/relay'
import { openRelay, type Credentials } from './relay'

type Kind = 'audio' | 'video'

interface MeshEvents {
  track: (from: Peer, track: MediaStreamTrack) => void
  dropped: (from: Peer) => void
  left: (userId: string) => void
}

/**
 * The connections of one phone to the others of its room. Who publishes opens one to everybody, which carries media one
 * way only: so offers never cross, and tracks are swapped without a new one.
 */
export function joinMesh(credentials: Credentials, roomId: number, iceServers: RTCIceServer[], on: MeshEvents) {
  // Filled even while nothing is published, so that `publish` can later reach those who were
  // already there.
  const peers = new Set<number>()
  const outgoing = new Map<number, RTCPeerConnection>()
  const incoming = new Map<number, RTCPeerConnection>()
  const tracks: Record<Kind, MediaStreamTrack | null> = { audio: null, video: null }
  let kinds: Kind[] = []
  /** bits a second */
  let maxBitrate: number | undefined
  let self = 0
  let steps: Promise<unknown> = Promise.resolve()
  /** signals are only right in the order in which they came */
  const inTurn = (step: () => Promise<unknown>) => void (steps = steps.then(step).catch(console.warn))

  const relay = openRelay(credentials, {
    ready: () => inTurn(enter),
    entered: ({ peer }) => inTurn(() => publishTo(peer)),
    signal: (signal) => inTurn(() => take(signal)),
    dropped: (from) => inTurn(async () => forget(from)),
    left: ({ userId }) => on.left(userId),
  })
  let closed = false

  async function enter(): Promise<void> {
    // Entering happens again after a break: connections and peers of the earlier stay go first,
    // and `self` is taken anew because `take` compares signals with it.
    hangUp()
    const room = await relay.call<{ self: number; peers: Peer[] }>('enterRoom', { roomId })
    self = room.self
    await Promise.all(room.peers.map(({ peer }) => publishTo(peer)))
  }

  function connect(table: typeof outgoing, to: number, publisher: number): RTCPeerConnection {
    const connection = new RTCPeerConnection({ iceServers })
    // A table holds one connection for each peer, so a newer one closes and replaces the older.
    table.get(to)?.close()
    table.set(to, connection)
    connection.onicecandidate = ({ candidate }) => candidate && relay.tell('signal', { to, publisher, candidate })
    return connection
  }

  async function describe(connection: RTCPeerConnection, to: number, publisher: number): Promise<void> {
    // Without an argument the browser makes an offer or an answer, as the signaling state
    // requires; that is why both sides can use this method.
    await connection.setLocalDescription()
    relay.tell('signal', { to, publisher, description: connection.localDescription })
  }

  async function publishTo(peer: number): Promise<void> {
    peers.add(peer)
    if (!kinds.length || closed) return
    const connection = connect(outgoing, peer, self)
    // A kind without a track still gets its transceiver, so `setTrack` can fill it later without a
    // new offer.
    for (const kind of kinds)
      connection.addTransceiver(tracks[kind] ?? kind, {
        direction: 'sendonly',
        sendEncodings: kind === 'video' ? [{ maxBitrate }] : undefined,
      })
    // The publishing side starts over with a fresh connection. The step waits in the queue, so it
    // looks again whether the peer is still there.
    connection.onconnectionstatechange = () =>
      connection.connectionState === 'failed' && inTurn(async () => peers.has(peer) && publishTo(peer))
    await describe(connection, peer, self)
  }

  async function take({ publisher, description, candidate, ...from }: Peer & Signal): Promise<void> {
    if (closed) return
    if (description?.type === 'offer') {
      const connection = connect(incoming, from.peer, from.peer)
      connection.ontrack = ({ track }) => on.track(from, track)
      await connection.setRemoteDescription(description)
      return describe(connection, from.peer, from.peer)
    }
    // With `self` 7, a signal from peer 9 belongs to the outgoing connection if its publisher is
    // 7, and to the incoming one if it is 9.
    const connection = (publisher === self ? outgoing : incoming).get(from.peer)
    await (description ? connection?.setRemoteDescription(description) : connection?.addIceCandidate(candidate))
  }

  function forget(from: Peer): void {
    peers.delete(from.peer)
    for (const table of [outgoing, incoming]) {
      table.get(from.peer)?.close()
      table.delete(from.peer)
    }
    on.dropped(from)
  }

  function hangUp(): void {
    for (const connection of [...outgoing.values(), ...incoming.values()]) connection.close()
    for (const table of [outgoing, incoming, peers]) table.clear()
  }

  // Goes by the receiver's track, which exists from the start; the sender's own track is null
  // while nothing is sent.
  const sendersOf = (kind: Kind) =>
    [...outgoing.values()]
      .flatMap((connection) => connection.getTransceivers().filter(({ receiver }) => receiver.track.kind === kind))
      .map(({ sender }) => sender)

  return {
    publish(published: Kind[]): void {
      // The first list that is not empty holds for good; later calls change nothing.
      if (kinds.length) return
      kinds = published
      inTurn(() => Promise.all([...peers].filter((peer) => !outgoing.has(peer)).map(publishTo)))
    },
    setTrack(kind: Kind, track: MediaStreamTrack | null): void {
      tracks[kind] = track
      for (const sender of sendersOf(kind)) sender.replaceTrack(track).catch(console.warn)
    },
    limitVideo(bitsPerSecond: number): void {
      maxBitrate = bitsPerSecond
      for (const sender of sendersOf('video')) {
        const parameters = sender.getParameters()
        for (const encoding of parameters.encodings) encoding.maxBitrate = maxBitrate
        sender.setParameters(parameters).catch(console.warn)
      }
    },
    close(): void {
      // Set first, so that steps still queued open no connection after `hangUp`. The exit has to
      // be told before the relay's socket closes.
      closed = true
      relay.tell('exitRoom')
      relay.close()
      hangUp()
    },
  }
}
