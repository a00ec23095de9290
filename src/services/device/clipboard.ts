/** Puts a text on the clipboard and shows nothing; false when the phone refuses. */
export { writeClipboard as $copyToClipboard } from '@/runtime/clipboard'
