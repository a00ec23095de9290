/** Hands a text to the phone's share sheet; false where the browser has none. Closing the sheet is no failure. */
export async function shareText(text: string, url?: string): Promise<boolean> {
  if (!navigator.share) return false
  await navigator.share({ text, ...(url && { url }) }).catch((error: Error) => console.info(`not shared: ${error.message}`))
  return true
}

export const canShareFile = (file: File): boolean => !!navigator.canShare?.({ files: [file] })

/** Hands a file to the phone's share sheet, within a tap; false where it did not open. Closing the sheet is no failure. */
export async function shareFile(file: File): Promise<boolean> {
  try {
    await navigator.share({ files: [file] })
  } catch (error) {
    console.info('a file was not shared', error)
    return (error as Error).name === 'AbortError'
  }
  return true
}
