/** A camera or a microphone. What the browser grants after `stop`, or after a newer `start`, is switched off at once. */
export function createCapture() {
  let track: MediaStreamTrack | undefined
  let turn = 0

  function stop(): void {
    turn++
    track?.stop()
    track = undefined
  }

  /** Nothing when it is no longer wanted; fails when the browser refuses. */
  async function start(constraints: MediaStreamConstraints): Promise<MediaStreamTrack | undefined> {
    // most phones open only one camera at a time
    stop()
    const mine = turn
    const [granted] = (await navigator.mediaDevices.getUserMedia(constraints)).getTracks()
    if (mine === turn) return (track = granted)
    granted?.stop()
  }

  /** The system has taken it away, as for a phone call. */
  const isLost = () => track?.readyState === 'ended'

  return { start, stop, isLost }
}
