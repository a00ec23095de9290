export interface ImageCompression {
  /** percent */
  quality?: number
  /** "1200px", "50%", "auto" or a number of pixels; a picture is never enlarged and keeps its shape */
  width?: string | number
  height?: string | number
}

const QUALITY = 80

/** Makes a picture smaller, as JPEG. Rejects when the browser cannot read it. */
export async function compressImage(file: File, { quality = QUALITY, width, height }: ImageCompression): Promise<File> {
  const bitmap = await createImageBitmap(file)
  const scale = Math.min(1, scaleFor(width, bitmap.width), scaleFor(height, bitmap.height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.max(1, Math.round(bitmap.width * scale))
  canvas.height = Math.max(1, Math.round(bitmap.height * scale))
  const context = canvas.getContext('2d')!
  // JPEG has no transparency: what shows through would turn black
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.imageSmoothingQuality = 'high'
  context.drawImage(bitmap, 0, 0, canvas.width, canvas.height)
  bitmap.close()
  const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality / 100))
  if (!blob) throw new Error('compressImage:fail')
  if (scale === 1 && blob.size >= file.size) return file
  return new File([blob], `${file.name.replace(/\.\w+$/, '')}.jpg`, { type: blob.type })
}

function scaleFor(wanted: string | number | undefined, actual: number): number {
  const amount = parseFloat(String(wanted))
  if (!(amount > 0)) return 1
  return String(wanted).endsWith('%') ? amount / 100 : amount / actual
}
