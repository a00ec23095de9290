/*
 * Compares the route table with the page files on disk and with the page links in the sources, so
 * that neither drifts apart unnoticed. One test matches routes and files in both directions; the
 * other searches the text of src and server for links.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { FIRST_PAGES, HOME } from './first-pages'
import { pageFiles as firstFiles } from './first-views'
import { pages } from './routes'
import { pageFiles } from './views'

const sources = (folder: string) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => /\.(ts|vue)$/.test(file) && !file.endsWith('.test.ts'))
    .map((file) => ({ file: `${folder}/${file}`, text: readFileSync(`${folder}/${file}`, 'utf8') }))
const found = (folder: string, pattern: RegExp) =>
  sources(folder).flatMap(({ file, text }) => [...text.matchAll(pattern)].map((match) => ({ file, name: match[1]! })))

/** Paths that are no pages of this app: other names for one, and the pages of WeChat's mini-program and of the merchants' app. */
const OTHER_NAMES = ['pages/home/gosocial', 'pages/scan/index', 'pages/pay/index']
const OTHER_APP = 'src/services/merchant/'

test('every route has its page, and every page its route', () => {
  // Glob keys become routes by cutting both ends: '../pages/home/web.vue' loses three characters
  // in front and four behind, which leaves 'pages/home/web'.
  const routesOf = (files: object) => Object.keys(files).map((file) => file.slice('../'.length, -'.vue'.length))
  const first = [HOME, ...routesOf(firstFiles)]
  expect(first.sort()).toEqual([...FIRST_PAGES].sort())
  expect([...first, ...routesOf(pageFiles)].sort()).toEqual(Object.keys(pages).sort())
})

test('every link that is written in the code leads to a route', () => {
  // Catches '/pages/mall/detail?id=1' as 'pages/mall/detail'. A path with a ${...} part before its
  // question mark does not match, so such links go unchecked.
  const links = ['src', 'server'].flatMap((folder) => found(folder, /['"`:]\/(pages\/[\w/-]*\w)[?'"`]/g))
  expect(links.filter(({ file, name }) => !(name in pages) && !OTHER_NAMES.includes(name) && !file.startsWith(OTHER_APP))).toEqual([])
})
