import { $firstImage, $videoImage } from '@/services/config/image'
import type { ProductDetail } from '@/types/product/detail.api'

/** What the page asks first, in one place for the page and for those who ask ahead of it. */
export const productRequest = ({ pid = '', itemtype }: Record<string, string>) => ({ pid, itemtype: itemtype || 'normal' })

/** The picture that the page begins with, where no live room comes before it. */
export function firstProductPicture({ images, live, video }: Partial<ProductDetail> = {}): string | undefined {
  if (live?.id) return undefined
  return video ? $videoImage(video) : $firstImage(images, 'normal')
}
