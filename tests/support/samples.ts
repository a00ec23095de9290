import { existsSync, readdirSync } from 'node:fs'

/** How a page is opened with something on it: a row of the table that every page is tried and pictured by. */
export interface Sample {
  /** with `{name}` for what `prepare` answers */
  address: string
  /** account of the stand-in server; a visitor unless given */
  as?: string
  /** a text that stands on the page once it has its content */
  shows: string | RegExp
  /** makes what the page needs, by steerings and API calls */
  prepare?: (server: SampleServer) => Promise<Record<string, unknown> | void>
  /** what the device's storage holds, or what makes that of the answer of `prepare` */
  storage?: Record<string, unknown> | ((prepared: Record<string, any>) => Record<string, unknown>)
  /** nothing that it shows comes from the server, so a failing server leaves nothing to try again */
  still?: boolean
}

export interface SampleServer {
  steer<T = any>(name: string, value?: unknown): Promise<T>
  api<T = any>(name: string, fields?: object): Promise<T>
}

/** The table: the rows of every subject's "pages.ts". */
export async function allSamples(): Promise<(Sample & { subject: string })[]> {
  const tests = new URL('..', import.meta.url)
  const subjects = readdirSync(tests).filter((subject) => existsSync(new URL(`${subject}/pages.ts`, tests)))
  const rows = subjects.map(async (subject) => {
    const { samples } = (await import(/* @vite-ignore */ new URL(`${subject}/pages.ts`, tests).pathname)) as { samples: Sample[] }
    return samples.map((sample) => ({ ...sample, subject }))
  })
  return (await Promise.all(rows)).flat()
}

/** Brings the server to where the sample begins; answers the address to open and what to store before. */
export async function prepareSample(sample: Sample, server: SampleServer): Promise<{ address: string; storage: Record<string, unknown> }> {
  await server.steer('signIn', sample.as)
  const prepared = (await sample.prepare?.({ steer: server.steer.bind(server), api: server.api.bind(server) })) ?? {}
  return {
    address: sample.address.replace(/\{(\w+)\}/g, (_all, name: string) => encodeURIComponent(String(prepared[name]))),
    storage: (typeof sample.storage === 'function' ? sample.storage(prepared) : sample.storage) ?? {},
  }
}
