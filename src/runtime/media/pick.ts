import { isTapSpent } from '../gesture'

export interface PickRequest {
  kind: 'image' | 'video'
  /** at most this many; the system's picker cannot be told, so more are dropped */
  count: number
  /** take it with the camera on this side, not from the album */
  camera?: 'back' | 'front'
}

/**
 * Opens the phone's picker or its camera; to be called within a tap. An empty list when the user picked nothing. Before
 * iOS 16.4 and Chrome 113 that is never told, so nothing may be locked until the answer.
 */
export async function pickFiles({ kind, count, camera }: PickRequest): Promise<File[]> {
  // without a tap shortly before, the browser opens nothing and never tells
  if (isTapSpent()) return []
  return new Promise((resolve) => {
    const input = document.createElement('input')
    input.type = 'file'
    input.accept = `${kind}/*`
    input.multiple = count > 1 && !camera
    input.hidden = true
    if (camera) input.setAttribute('capture', camera === 'front' ? 'user' : 'environment')
    const settle = () => {
      input.remove()
      resolve([...(input.files ?? [])].filter((file) => !file.type || file.type.startsWith(kind)).slice(0, count))
    }
    input.onchange = settle
    input.oncancel = settle
    // some phones forget the choice of an input that stands nowhere
    document.body.append(input)
    input.click()
  })
}
