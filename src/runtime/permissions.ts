/** What an app may need its user's leave for. */
export type Capability = 'location' | 'camera' | 'microphone' | 'files' | 'camera-app' | 'calls'

/** In a browser the system's own picker, camera and dialler ask for themselves; only these are asked for here. */
const BROWSER_NAMES: Partial<Record<Capability, string>> = { location: 'geolocation', camera: 'camera', microphone: 'microphone' }

export async function arePermitted(capabilities: Capability[]): Promise<boolean> {
  for (const capability of capabilities) if (!(await isPermitted(capability))) return false
  return true
}

async function isPermitted(capability: Capability): Promise<boolean> {
  // where the browser has no camera or microphone to offer, leave is not what is missing
  if (!BROWSER_NAMES[capability] || (capability !== 'location' && !navigator.mediaDevices)) return true
  return (await stateOf(capability)) === 'granted'
}

/** Not every browser tells about each of them. */
const stateOf = (capability: Capability): Promise<PermissionState | undefined> =>
  navigator.permissions?.query({ name: BROWSER_NAMES[capability] as PermissionName }).then(
    ({ state }) => state,
    () => undefined,
  )

/** Lets the browser ask the user: 1 granted, 0 refused, -1 refused for good. */
export async function requestPermission(capabilities: Capability[]): Promise<1 | 0 | -1> {
  for (const capability of capabilities) {
    if (await isPermitted(capability)) continue
    const granted = capability === 'location' ? await requestLocation() : await requestStream(capability)
    if (!granted) return (await stateOf(capability)) === 'denied' ? -1 : 0
  }
  return 1
}

/** Using a thing once is how a browser is made to ask. Any failure but a refusal is no matter of leave. */
async function requestStream(capability: Capability): Promise<boolean> {
  try {
    const stream = await navigator.mediaDevices.getUserMedia(capability === 'camera' ? { video: true } : { audio: true })
    for (const track of stream.getTracks()) track.stop()
    return true
  } catch (error) {
    return (error as Error).name !== 'NotAllowedError'
  }
}

function requestLocation(): Promise<boolean> {
  return new Promise((resolve) => {
    navigator.geolocation.getCurrentPosition(
      () => resolve(true),
      (error) => resolve(error.code !== error.PERMISSION_DENIED),
      { timeout: 0, maximumAge: Infinity },
    )
  })
}
