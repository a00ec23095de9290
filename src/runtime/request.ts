import { createUnderWay } from './under-way'

/** Requests that have no answer after this long count as failed; sockets and transfers too. */
export const NETWORK_TIMEOUT = 60_000

/** Ends a request that takes too long. `AbortSignal.timeout` came only with iOS 16 and Chrome 103. */
export function networkTimeout(): AbortSignal {
  const timeout = new AbortController()
  setTimeout(() => timeout.abort(), NETWORK_TIMEOUT)
  return timeout.signal
}

export interface PostReply {
  statusCode: number
  /** the answer read as JSON; its text where it is no JSON */
  data: unknown
}

const posts = createUnderWay()

/** Ends when all that has been posted until now is answered, or has failed. */
export const requestsDone = posts.done

/** Posts JSON. Rejects with an `Error` that begins with "request:fail" when no answer came. */
export function postJson(url: string, body: unknown, headers: Record<string, string> = {}): Promise<PostReply> {
  return posts.note(exchange(url, body, headers))
}

async function exchange(url: string, body: unknown, headers: Record<string, string>): Promise<PostReply> {
  const timeout = new AbortController()
  const timer = setTimeout(() => timeout.abort(), NETWORK_TIMEOUT)
  try {
    const response = await fetch(url, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', ...headers },
      body: JSON.stringify(body),
      // the server knows who asks for an export by a cookie of its own: such an address carries no token
      credentials: 'same-origin',
      signal: timeout.signal,
    })
    return { statusCode: response.status, data: readJson(await response.text()) }
  } catch (error) {
    throw new Error(timeout.signal.aborted ? 'request:fail timeout' : `request:fail ${(error as Error).message}`)
  } finally {
    clearTimeout(timer)
  }
}

function readJson(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
