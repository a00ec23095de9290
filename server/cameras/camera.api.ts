/*
 * Lists the cameras and plays their pictures. The handlers give out addresses, and the file route
 * below draws what they lead to: a conveyor belt as SVG, turned into PNG. The clock alone chooses
 * the frame, so viewers who ask at the same moment see the same one.
 */
import sharp from 'sharp'
import { serveFiles } from '../core/files'
import { handle, paged, Refusal } from '../core/handlers'

const cameras = [
  { id: 1, name: '一号分拣线', number: 'DN-01', remark: '玫瑰分级与扫码入位', whid: 1 },
  { id: 2, name: '打包区', number: 'DN-02', remark: '称重、加冰、封箱', whid: 1 },
  { id: 3, name: '冷库通道', number: 'DN-03', remark: '恒温 4℃，待发货位 A1-A40', whid: 1 },
  { id: 4, name: '装车月台', number: 'JC-01', remark: '冷链车每晚 23:30 发车', whid: 2 },
]

/** The film goes round, so that each frame is drawn once. */
const FRAMES = 20
/**
 * With 20 frames, one round takes 4 seconds.
 */
const FRAME_MS = 200
const BOX_GAP = 160
/**
 * Holds promises, not finished pictures, so requests that arrive during the drawing share it. One
 * digit for the camera and 20 frames keep it to 200 entries.
 */
const drawn = new Map<string, Promise<Buffer>>()

/**
 * Each frame moves the boxes by 160 / 20 = 8 pixels. After 20 frames each box stands where its
 * neighbour began, so the round has no visible jump.
 */
function drawBelt(camera: number, frame: number): string {
  // The box at -1 starts outside the left edge and slides in while the last one leaves on the
  // right.
  const boxes = [-1, 0, 1, 2, 3].map((at) => {
    // The camera's number shifts the hue, 350 for camera 1, which tells the cameras apart.
    const blooms = [22, 48, 74].map((x) => `<circle cx="${x}" cy="-8" r="15" fill="hsl(${camera * 70 + 280} 70% 62%)"/>`).join('')
    return `<g transform="translate(${(at + frame / FRAMES) * BOX_GAP} 190)">${blooms}<rect width="96" height="56" rx="3" fill="#c79a5b"/><rect x="30" y="16" width="36" height="22" fill="#fff"/></g>`
  })
  const shelves = [30, 230, 430].map(
    (x) => `<path d="M${x} 150V40h180v110M${x} 78h180M${x} 116h180" fill="none" stroke="#66737f" stroke-width="6"/>`,
  )
  return `<svg xmlns="http://www.w3.org/2000/svg" width="640" height="360"><rect width="640" height="360" fill="#39434d"/>${shelves.join('')}
    <rect y="150" width="640" height="210" fill="#58636d"/><rect y="236" width="640" height="44" fill="#1f262c"/>${boxes.join('')}</svg>`
}

serveFiles(/^\/cameras\/\d\.(live|png)(!\w+)?$/, async ({ pathname }, response) => {
  const camera = parseInt(pathname.split('/')[2]!, 10)
  // A still is always frame 0. The live picture moves on by one tick every 200 ms.
  const tick = pathname.endsWith('.live') ? Math.floor(Date.now() / FRAME_MS) : 0
  const key = `${camera}-${tick % FRAMES}`
  if (!drawn.has(key))
    drawn.set(
      key,
      sharp(Buffer.from(drawBelt(camera, tick % FRAMES)))
        .png()
        .toBuffer(),
    )
  // The tag holds the full tick, not the frame, so it differs even when the film comes round to
  // the same picture. A page of another origin can read both headers only because they are
  // exposed.
  response.writeHead(200, {
    'Content-Type': 'image/png',
    'Cache-Control': 'no-store',
    'Frame-Next': FRAME_MS,
    'Image-Tag': `${camera}-${tick}`,
    'Access-Control-Allow-Origin': '*',
    'Access-Control-Expose-Headers': 'Frame-Next, Image-Tag',
  })
  response.end(await drawn.get(key))
})

handle({
  'main/getCameras': ({ whid, ...request }, { origin }) =>
    paged(
      cameras
        .filter((camera) => !whid || camera.whid === Number(whid))
        .map((camera) => ({ ...camera, img: `${origin}/cameras/${camera.id}.png` })),
      request,
    ),
  'main/getCameraLive': ({ cid }, { origin }) => {
    // The id may come as text; the address is built from its number.
    if (!cameras.some(({ id }) => id === Number(cid))) throw new Refusal('摄像头不存在')
    return { liveurl: `${origin}/cameras/${Number(cid)}.live` }
  },
})
