import { colorObj } from './color-table'

const known = (name: string | undefined): string | undefined => (name && Object.hasOwn(colorObj, name) ? colorObj[name] : undefined)
const across = (...stops: string[]) => `linear-gradient(to right, ${stops.join(', ')})`

const MIXED = across('#00DBDE 0%', '#FC00FF 24%', '#dbe21f 49%', '#13c354 75%', '#e222c7 100%')
const UNKNOWN = across('#ee609c 50%', '#b8cbb8')

/** "红边白底": the edge, the ground, and the edge again. */
function edged(name: string): string {
  const [edge, ground] = [known(`${name[0]}色`), known(`${name[2]}色`)]
  return edge && ground ? across(edge, ground, edge) : ''
}

/** The fill of a swatch for the name of a colour. */
export function getBgColor(name: string): string {
  if (known(name)) return known(name)!
  if (name.includes('边') && name.includes('底')) return edged(name)
  if (/[混多彩]/.test(name)) return MIXED
  return known(name[0]) ?? known(name[1]) ?? UNKNOWN
}
