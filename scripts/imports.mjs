/*
 * Checks that imports run from upper layers to lower ones and that neither files nor folders
 * import in a circle. The rules go to dependency-cruiser, which judges single imports and circles
 * of files. Its list of modules is then folded into a graph of folders, since folders can form a
 * circle where no files do. Both kinds of finding end in faults, which is printed and sets the
 * exit code.
 */
import { cruise } from 'dependency-cruiser'
import extractTsConfig from 'dependency-cruiser/config-utl/extract-ts-config'

/** Holds the imports to their one way. */
const LAYERS = ['app', 'pages', 'features', 'components', 'services', 'store', 'runtime', 'types']

const rule = (name, from, to) => ({ name, severity: 'error', from, to })
/**
 * slice(1) shifts the index by one, so slice(0, index + 1) holds exactly the layers above: for
 * features, at index 1, these are app and pages.
 */
const forbidden = [
  ...LAYERS.slice(1).map((layer, index) =>
    rule(`${layer} import nothing from above`, { path: `^src/${layer}/` }, { path: `^src/(${LAYERS.slice(0, index + 1).join('|')})/` }),
  ),
  rule(
    "no page imports another page's parts",
    { path: '^src/pages/(.+?)(\\.parts/|\\.vue$|\\.test\\.ts$)' },
    { path: '^src/pages/', pathNot: '^src/pages/$1\\.(parts/|vue$)' },
  ),
  rule('the server imports only types and pure helpers', { path: '^server/' }, { path: '^src/', pathNot: '^src/(types|services/format)/' }),
  rule('pure helpers stay pure', { path: '^src/services/format/' }, { path: '^src/', pathNot: '^src/(types|services/format)/' }),
  rule('the client knows no server', { path: '^src/' }, { path: '^server/' }),
  rule('no files import each other', {}, { circular: true }),
]

const options = {
  validate: true,
  ruleSet: { forbidden, options: { tsConfig: { fileName: 'tsconfig.json' } } },
  tsConfig: { fileName: 'tsconfig.json' },
  tsPreCompilationDeps: true,
  includeOnly: '^(src|server)/',
  exclude: '\\.(test|d)\\.ts$',
}
const { output } = await cruise(['src', 'server'], options, {}, { tsConfig: extractTsConfig('tsconfig.json') })
const faults = output.summary.violations.map(
  ({ rule, from, to, cycle }) => `${rule.name}: ${[from, ...(cycle?.map(({ name }) => name) ?? [to])].join(' → ')}`,
)

/** For each folder of features, components and services: the others that it imports from, and by which import. */
const roomOf = (file) => /^src\/(features|components|services)\/[^/]+(?=\/)/.exec(file)?.[0]
const ways = new Map()
for (const { source, dependencies } of output.modules) {
  for (const { resolved } of dependencies) {
    const [from, to] = [roomOf(source), roomOf(resolved)]
    // A later import between the same two folders replaces the earlier one: one example for each
    // pair is enough.
    if (from && to && from !== to) ways.set(from, (ways.get(from) ?? new Map()).set(to, `${source} → ${resolved}`))
  }
}

const done = new Set()
/**
 * Searches depth first; path holds the folders from the start to the current one. A folder is done
 * once all its ways are followed, and is not entered again.
 */
function findCircles(path) {
  const room = path.at(-1)
  if (done.has(room)) return
  for (const next of ways.get(room)?.keys() ?? []) {
    if (!path.includes(next)) findCircles([...path, next])
    else {
      // With the path A, B, C and a way back to B the circle is B, C; the last import shown falls
      // back to next and closes it from C to B.
      const circle = path.slice(path.indexOf(next))
      faults.push(`a circle between folders:\n  ${circle.map((each, index) => ways.get(each).get(circle[index + 1] ?? next)).join('\n  ')}`)
    }
  }
  done.add(room)
}
for (const room of ways.keys()) findCircles([room])

console.log(faults.join('\n') || `${output.summary.totalDependenciesCruised} imports run one way`)
process.exit(faults.length ? 1 : 0)
