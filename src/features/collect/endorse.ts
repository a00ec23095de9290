import { $callapi } from '@/services/api/api'
import { $doing, $done, $query } from '@/services/dialogs/dialogs'
import { $goto } from '@/services/links/goto'
import { $monitor } from '@/services/monitor'
import type { CollectProduct } from '@/types/collect/collect'

const openEndorsed = (id: number) => $goto(`/pages/collectpick/spoke/detail?id=${id}`)

/** Offers to recommend a product to others for a share of what they buy. */
export async function readyEndorse(product: CollectProduct): Promise<void> {
  void $monitor({ content: `达人带货 ${product.name}` })
  $doing()
  const data = (await $callapi('presell/readyCollectionProductSpoke', { cpid: product.id }))?.data
  $done()
  if (!data) return
  if (!data.spokesman) {
    if (await $query('抱歉，您暂无达人资格，是否去申请？', '提示')) void $goto('/pages/news/detail?tag=collectpick')
    return
  }
  if (!(await $query('带货该商品买家下单购买成功将得到收益，是否合作', '带货收益'))) return
  if (data.product) void openEndorsed(data.product.id)
  else await createdSpoProduct(product)
}

async function createdSpoProduct({ id, title, intro, images, video }: CollectProduct): Promise<void> {
  $doing()
  const reply = await $callapi('presell/saveCollectionSpokeProduct', {
    collectproduct_id: id,
    title,
    intro,
    images,
    video: video && video !== 'None' ? `${video}#video` : '',
  })
  $done()
  if (reply?.data?.id) void openEndorsed(reply.data.id)
}
