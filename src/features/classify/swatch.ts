import { colorObj } from './color-table'

const across = (...stops: string[]) => `linear-gradient(to right, ${stops.join(', ')})`

const MIXED = across('#00DBDE 0%', '#FC00FF 24%', '#dbe21f 49%', '#13c354 75%', '#e222c7 100%')
const UNKNOWN = across('#ee609c 50%', '#b8cbb8')

/** Gives the fill of a swatch for the name of a colour. `edged`: "红边白底" is the edge, the ground, and the edge again. */
export const swatchRule =
  (table: Record<string, string>, { edged }: { edged: boolean }) =>
  (name: string): string => {
    const known = (part: string | undefined) => (part && Object.hasOwn(table, part) ? table[part] : undefined)
    if (known(name)) return known(name)!
    if (edged && name.includes('边') && name.includes('底')) {
      const [edge, ground] = [known(`${name[0]}色`), known(`${name[2]}色`)]
      return edge && ground ? across(edge, ground, edge) : ''
    }
    if (/[混多彩]/.test(name)) return MIXED
    return known(name[0]) ?? known(name[1]) ?? UNKNOWN
  }

export const getBgColor = swatchRule(colorObj, { edged: true })
