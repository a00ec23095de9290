import { h } from 'vue'
import { openPopup } from '../popup'
import type { ScannedCode } from './code-reader'
import CodeScanner from './code-scanner.vue'

/** Opens the camera until it has seen one code. Nothing when the user closes it before. */
export async function scanOnce(): Promise<ScannedCode | undefined> {
  let found: ScannedCode | undefined
  await openPopup((popup) => h(CodeScanner, { ...popup, onScanned: (code: ScannedCode) => (found = code) }))
  return found
}
