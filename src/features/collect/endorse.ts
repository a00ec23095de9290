/*
 * Takes a user from a product to its endorsed version, in steps that can each end the flow. The
 * server first says whether the user is a spokesman; one who is not is offered the application
 * page. After the user agrees, an endorsed product that already exists is opened, and otherwise
 * one is created from the product's own texts and pictures and then opened.
 */
import type { PageActions } from '@/services/actions/page-actions'
import { $monitor } from '@/services/monitor'
import type { CollectProduct } from '@/types/collect/collect'

const openEndorsed = ({ $goto }: PageActions, id: number) => $goto(`/pages/collectpick/spoke/detail?id=${id}`)

/** Offers to recommend a product to others for a share of what they buy. */
export async function readyEndorse(actions: PageActions, product: CollectProduct): Promise<void> {
  void $monitor({ content: `达人带货 ${product.name}` })
  const data = (await actions.$send('presell/readyCollectionProductSpoke', { cpid: product.id }))?.data
  if (!data) return
  if (!data.spokesman) {
    if (await actions.$query('抱歉，您暂无达人资格，是否去申请？', '提示')) void actions.$goto('/pages/news/detail?tag=collectpick')
    return
  }
  if (!(await actions.$query('带货该商品买家下单购买成功将得到收益，是否合作', '带货收益'))) return
  if (data.product) void openEndorsed(actions, data.product.id)
  else await createdSpoProduct(actions, product)
}

async function createdSpoProduct(actions: PageActions, { id, title, intro, images, video }: CollectProduct): Promise<void> {
  // A video "a.mp4" is sent as "a.mp4#video"; a missing one, or the text "None", is sent as "".
  const reply = await actions.$send('presell/saveCollectionSpokeProduct', {
    collectproduct_id: id,
    title,
    intro,
    images,
    video: video && video !== 'None' ? `${video}#video` : '',
  })
  if (reply?.data?.id) void openEndorsed(actions, reply.data.id)
}
