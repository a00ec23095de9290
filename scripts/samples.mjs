/** The tests' table of pages. It is written in TypeScript; Vite reads it. */
export async function readSamples() {
  const { createServer } = await import('vite')
  const server = { middlewareMode: true, ws: false, watch: null }
  const reader = await createServer({ configFile: false, logLevel: 'error', server, optimizeDeps: { noDiscovery: true } })
  const { allSamples, prepareSample } = await reader.ssrLoadModule('/tests/support/samples.ts')
  const rows = await allSamples()
  await reader.close()
  return { rows, prepareSample }
}

/** The stand-in server as the phone of that token reaches it. */
export function serverFor(url, token) {
  const post = async (path, body) => (await (await fetch(url + path, { method: 'POST', body: JSON.stringify(body) })).json()).data
  return {
    steer: (name, value) => post(`stand-in/${name}`, { token, value }),
    api: (name, fields) => post(`api/new/${name}`, { ...fields, _token: token }),
  }
}
