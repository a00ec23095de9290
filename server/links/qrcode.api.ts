import type { DecodedCode } from '../../src/types/links/qrcode.api'
import { handle } from '../core/handlers'

/** The codes that stand on the market's labels, signs and papers. */
const FORMS: [RegExp, type: string][] = [
  // number on a bundle's label: the product and the bundle
  [/^(?:69)?0*([1-9]\d{0,4})\d{6}$/, 'product'],
  [/^S-?(\d+)$/, 'supplier'],
  [/^D-?(\d+)$/, 'shop'],
  [/^R-?(\d+)$/, 'receipt'],
  [/^F-?(\d+)$/, 'shipper'],
  [/^B-?(\d+)$/, 'supplierorder'],
]

function decode(text: string): Partial<DecodedCode> {
  for (const [form, type] of FORMS) {
    const id = form.exec(text)?.[1]
    if (id) return { type, id: Number(id) }
  }
  const page = /\/pages\/\S*/.exec(text)?.[0]
  return page ? { type: 'url', id: page } : {}
}

handle({
  'main/decodeQrcode': ({ path }) => decode(String(path)),
})
