// @vitest-environment node
import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { handlers } from './handlers'
import './server'

// Reads the contract as text, one quoted name for each line indented by four spaces. The count
// guards the last check, which would also pass if no name were found.
test('every API name of the contract has its handler', () => {
  const files = readdirSync('src/types', { recursive: true, encoding: 'utf8' }).filter((file) => file.endsWith('.ts'))
  const names = files.flatMap((file) =>
    [...readFileSync(`src/types/${file}`, 'utf8').matchAll(/^ {4}'(\w+\/\w+)': Call</gm)].map((match) => match[1]!),
  )
  expect(names.length).toBeGreaterThan(300)
  expect(names.filter((name) => !handlers.has(name))).toEqual([])
})
