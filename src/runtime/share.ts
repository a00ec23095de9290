/** Hands a text to the phone's share sheet; false where the browser has none. Closing the sheet is no failure. */
export async function shareText(text: string, url?: string): Promise<boolean> {
  if (!navigator.share) return false
  await navigator.share({ text, ...(url && { url }) }).catch((error: Error) => console.info(`not shared: ${error.message}`))
  return true
}
