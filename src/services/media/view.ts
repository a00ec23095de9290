import { needCode } from '@/runtime/need-code'
import { isGone, pageLink, type Actor } from '@/runtime/pages'
import { $videoImage } from '@/services/config/image'
import { $choiceAction } from '@/services/dialogs/dialogs'
import { $goto } from '@/services/links/goto'

/** Shows pictures on the whole screen, the one at `index` first. A long press offers to save the pressed one. */
export async function $viewImage(by: Actor, images: string | string[] | null | undefined, index = 0): Promise<void> {
  const list = [images ?? []].flat().filter(Boolean)
  if (!list.length) return
  const viewer = await needCode(() => import('@/runtime/media/preview-images'))
  if (!viewer || isGone(by)) return
  await viewer.previewImages({
    images: list,
    index: Math.min(Math.max(0, Number(index) || 0), list.length - 1),
    onLongPress: (image) => offerSave(by, image),
  })
}

/** Asks whether to save a picture to the phone. */
export async function offerSave(by: Actor, image: string): Promise<void> {
  if ((await $choiceAction(by, ['保存图片'], '#000')) !== 0) return
  const download = await needCode(() => import('./download'))
  await download?.$downloadSaveImage(by, image)
}

/** Shows the picture that stands for a video. */
export const $getViewVideoImage = (by: Actor, video: string): Promise<void> => $viewImage(by, $videoImage(video))

/** Plays a video on a page of its own. */
export const $viewVideo = (by: Actor, video: string): void => void $goto(by, pageLink('/pages/utils/video-play', { url: video }))
