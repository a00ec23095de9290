import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { pages, pageViews } from './routes'

const sources = (folder: string) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => /\.(ts|vue)$/.test(file) && !file.endsWith('.test.ts'))
    .map((file) => ({ file: `${folder}/${file}`, text: readFileSync(`${folder}/${file}`, 'utf8') }))
const found = (folder: string, pattern: RegExp) =>
  sources(folder).flatMap(({ file, text }) => [...text.matchAll(pattern)].map((match) => ({ file, name: match[1]! })))

/** Paths that are no pages of this app: those of mini-programs, and those that old links still name. */
const ELSEWHERE: string[] = []

test('every route has its page, and every page its route', () => {
  expect(['pages/home/home', ...Object.keys(pageViews)].sort()).toEqual(Object.keys(pages).sort())
})

test('every link that is written in the code leads to a route', () => {
  const links = ['src', 'server'].flatMap((folder) => found(folder, /['"`:]\/(pages\/[\w/-]*\w)[?'"`]/g))
  expect(links.filter(({ name }) => !(name in pages) && !ELSEWHERE.includes(name))).toEqual([])
})
