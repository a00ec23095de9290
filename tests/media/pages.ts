/*
 * Lists the two media pages to be sampled, with the text expected on them.
 */
import type { Sample } from '../support/samples'

export const samples: Sample[] = [
  { address: '/pages/utils/video-play?url=%2Fvideos%2Fbunch.webm', shows: /./, still: true },
  { address: '/pages/utils/hos-image-preview', shows: '没有图片', still: true },
]
