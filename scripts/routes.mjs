import { existsSync, readFileSync } from 'node:fs'

/** Lists which routes have a page of their own, and how many. */
const routes = [...readFileSync('src/app/routes.ts', 'utf8').matchAll(/^ {2}'(pages\/[^']+)':/gm)].map((match) => match[1])
const written = routes.filter((route) => existsSync(`src/${route}.vue`))
for (const route of routes) console.log(written.includes(route) ? '✓' : '·', route)
console.log(`\n${written.length} of ${routes.length} pages are written`)
