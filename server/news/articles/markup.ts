/** The few shapes that the editors of the texts use. */
const each = (tag: string, texts: string[]) => texts.map((text) => `<${tag}>${text}</${tag}>`).join('')

export const text = (...paragraphs: string[]) => each('p', paragraphs)
export const heading = (words: string) => `<h2>${words}</h2>`
export const list = (...items: string[]) => `<ul>${each('li', items)}</ul>`
export const steps = (...items: string[]) => `<ol>${each('li', items)}</ol>`
export const quote = (words: string) => `<blockquote>${words}</blockquote>`
export const link = (target: string, words: string) => `<a href="${target}">${words}</a>`

/** A flower of the market, in the width of the text. */
export const picture = (flower: string, words: string) =>
  `<p><img src="/pictures/${flower}.webp?w=750&amp;h=440" width="750" height="440" alt="${words}"></p>`

export const table = (head: string[], ...rows: string[][]) =>
  `<table><thead><tr>${each('th', head)}</tr></thead><tbody>${rows.map((row) => `<tr>${each('td', row)}</tr>`).join('')}</tbody></table>`

/** Numbered clauses, each with its heading. */
export const clauses = (...all: [title: string, ...paragraphs: string[]][]) =>
  all.map(([title, ...paragraphs], i) => heading(`${i + 1}. ${title}`) + text(...paragraphs)).join('')
