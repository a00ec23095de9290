/** One line of a handwriting, as it was drawn on the pad. */
export type Stroke = { x: number; y: number }[]

const PEN = 4

function preparePen(context: CanvasRenderingContext2D): void {
  context.lineWidth = PEN
  context.lineCap = 'round'
  context.lineJoin = 'round'
  context.strokeStyle = '#1f2329'
}

/** Draws a stroke from its point `from` on, in curves that pass the middle between two points. */
export function drawStroke(context: CanvasRenderingContext2D, stroke: Stroke, from = 0): void {
  const middle = (index: number) => {
    const [a, b] = [stroke[Math.max(0, index - 1)]!, stroke[index]!]
    return { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 }
  }
  preparePen(context)
  context.beginPath()
  const start = middle(from)
  context.moveTo(start.x, start.y)
  // a tap leaves a dot: a line without any length would not be drawn
  if (stroke.length === 1) context.lineTo(start.x + 0.01, start.y)
  for (let index = from + 1; index < stroke.length; index++) {
    const [control, end] = [stroke[index - 1]!, middle(index)]
    context.quadraticCurveTo(control.x, control.y, end.x, end.y)
  }
  context.stroke()
}

const MARGIN = 16
const SHARPNESS = 2

/** The strokes as an upright picture, cut to what is written: the pad was signed with the phone held sideways. */
export function pictureOf(strokes: Stroke[]): Promise<File> {
  const points = strokes.flat()
  const [xs, ys] = [points.map(({ x }) => x), points.map(({ y }) => y)]
  const [left, right, top, bottom] = [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)]

  const canvas = document.createElement('canvas')
  canvas.width = (bottom - top + 2 * MARGIN) * SHARPNESS
  canvas.height = (right - left + 2 * MARGIN) * SHARPNESS
  const context = canvas.getContext('2d')!
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.scale(SHARPNESS, SHARPNESS)
  context.translate(MARGIN - top, MARGIN + right)
  context.rotate(-Math.PI / 2)
  for (const stroke of strokes) drawStroke(context, stroke)

  return new Promise((resolve, reject) =>
    canvas.toBlob(
      (blob) => (blob ? resolve(new File([blob], 'signature.png', { type: blob.type })) : reject(new Error('signature:fail'))),
      'image/png',
    ),
  )
}
