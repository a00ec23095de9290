interface TagReader {
  onreading: ((event: { serialNumber: string }) => void) | null
  scan(options: { signal: AbortSignal }): Promise<void>
}

/** Hears the id of every tag that touches the phone, until the signal ends it. Answers whether it listens, or why not. */
export async function listenToTags(onTag: (id: number[]) => void, signal: AbortSignal): Promise<'listening' | 'missing' | 'off' | 'ended'> {
  const { NDEFReader } = window as { NDEFReader?: new () => TagReader }
  if (!NDEFReader) return 'missing'
  try {
    const reader = new NDEFReader()
    reader.onreading = ({ serialNumber }) => {
      if (serialNumber && !signal.aborted) onTag(serialNumber.split(':').map((pair) => parseInt(pair, 16)))
    }
    await reader.scan({ signal })
    return signal.aborted ? 'ended' : 'listening'
  } catch (error) {
    if (signal.aborted) return 'ended'
    return (error as Error).name === 'NotSupportedError' ? 'missing' : 'off'
  }
}
