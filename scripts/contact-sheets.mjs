/*
 * Scales pictures to one width and sets up to five of them in a row on each sheet, with an SVG
 * label above each. Sheets are made one after another, and fileOf receives their number, counted
 * from 1.
 */
import sharp from 'sharp'

const PER_SHEET = 5
const GAP = 12
const LABEL = 26

/** Lays pictures side by side, each under its name; answers the files of the sheets. */
export async function makeContactSheets(pictures, fileOf, width) {
  const sheets = []
  for (let from = 0; from < pictures.length; from += PER_SHEET) {
    const shown = pictures.slice(from, from + PER_SHEET)
    const scaled = await Promise.all(shown.map((path) => sharp(path).resize({ width }).toBuffer({ resolveWithObject: true })))
    const layers = scaled.flatMap(({ data }, index) => {
      // With a width of 390 the left edges are 12, 414 and 816.
      const left = GAP + index * (width + GAP)
      const name = shown[index].split('/').at(-1).slice(0, -'.png'.length)
      const label = `<svg width="${width}" height="${LABEL}"><text y="18" font-size="14" font-family="sans-serif" fill="#fff">${name}</text></svg>`
      return [
        { input: Buffer.from(label), left, top: 0 },
        { input: data, left, top: LABEL },
      ]
    })
    // The tallest picture sets the height; below shorter ones the background shows.
    const height = LABEL + GAP + Math.max(...scaled.map(({ info }) => info.height))
    const file = fileOf(sheets.length + 1)
    await sharp({ create: { width: GAP + shown.length * (width + GAP), height, channels: 3, background: '#30343b' } })
      .composite(layers)
      .toFile(file)
    sheets.push(file)
  }
  return sheets
}
