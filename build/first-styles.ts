import postcss from 'postcss'

/** The controls put the names of their classes together. */
const COMPOSED = /^van-/
const CLASSES = /\.((?:\\[\da-f]{1,6} ?|\\.|[\w-]|[^\0-\x7f])+)/gi
/** what an element may lack, or has one of */
const CHOICES = /:(not|is|where)\((?:[^()]|\([^()]*\))*\)/g

const unescaped = (name: string) =>
  name.replace(/\\([\da-f]{1,6}) ?|\\(.)/gi, (_all, code?: string, sign?: string) => sign ?? String.fromCodePoint(parseInt(code!, 16)))
const classesOf = (selector: string) => [...selector.replace(CHOICES, '').matchAll(CLASSES)].map(([, name]) => unescaped(name!))

/** Every piece of the code that can be a class: a word of a text, or a key of an object. */
const wordsOf = (code: string) => new Set(code.split(/[\s'"`\\{}]+/).flatMap((word) => [word, ...word.split(/[,:()[\]=?]/)]))

/** Those of the styles that something drawn by `code` can have. */
export function stylesOf(code: string, styles: string): string {
  const words = wordsOf(code)
  const isNeeded = (selector: string) => classesOf(selector).every((name) => words.has(name) || COMPOSED.test(name))
  const root = postcss.parse(styles)
  root.walkRules((rule) => {
    if (rule.parent?.type === 'atrule' && 'name' in rule.parent && String(rule.parent.name).endsWith('keyframes')) return
    const needed = rule.selectors.filter(isNeeded)
    if (needed.length) rule.selectors = needed
    else rule.remove()
  })
  return root.toString()
}
