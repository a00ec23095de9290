import { reactive, toRefs } from 'vue'
import { addressText, hallLink, PUBLISH, statusOf, takesOffers } from '@/features/transfer-hall/order'
import { pageLink } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { $toast } from '@/services/dialogs/dialogs'
import type { Amount } from '@/services/format/money'
import { $formatStamp } from '@/services/format/time'
import { $Loader, useEdits } from '@/services/loaders'
import { useUserStore } from '@/store/user'
import type { TransferAddress, TransferForm, TransOrder } from '@/types/transfer-hall/order'
import { FIXED_PRICE, GRABBED, WAITING } from '@/types/transfer-hall/states'

const MINUTE = 'yyyy-MM-dd hh:mm'

const blankForm = (): TransferForm => ({
  intro: '',
  images: '',
  price: '',
  quoteway: '一口价',
  receiver: '',
  arrivetime: '',
  endtime: '',
  greeting: '',
  special: '',
  orderphone: useUserStore().user.phone || '',
})

/** The order that is being written, and where its parts come from. */
export function useDraft(id: string | undefined) {
  const { $chooseImages, $redirectTo, $selectData, $send, $setQuery, $uploadFiles } = usePageActions()
  const form = reactive(blankForm())
  const place = reactive({ address: undefined as TransferAddress | undefined, addressLine: '' })
  const edits = [useEdits(() => form), useEdits(() => place)] as const
  /** the order on the server; `paid` while it waits in the hall */
  const saved: { id?: number | string; paid?: Amount } = { id }

  /** Another order than the one that the page was opened for has been saved from this form. */
  const hasSavedNew = () => !!saved.id && String(saved.id) !== id

  function setAddress(record: TransferAddress, line = addressText(record.address)): void {
    Object.assign(place, { address: record, addressLine: line })
  }

  /** The order is in the hall. Who comes back to this page writes the next, and neither replaces that one nor pays it again. */
  function beginNext(): void {
    // what is brought up to date later would bring the paid order back
    detail.reset()
    Object.assign(form, blankForm())
    place.address = saved.id = saved.paid = undefined
    edits.forEach(({ settle }) => settle())
    $setQuery({ id: undefined, repub: undefined, keyword: undefined })
  }

  async function take(order: TransOrder): Promise<void> {
    if (statusOf(order) === GRABBED) {
      await $toast('您的单子已经被抢啦！')
      // a step back would lead to an empty form that still saves into that order
      return $redirectTo(hallLink({ order_type: PUBLISH, status: 'accepted' }))
    }
    const { receiver, telphone, latitude, longitude } = order
    const [ofForm, ofPlace] = edits
    ofPlace.take({
      address: { address: order.address, area_id: order.area?.id, receiver, telphone, latitude, longitude },
      addressLine: addressText(order.address),
    })
    ofForm.take({
      ...Object.fromEntries((['intro', 'images', 'greeting', 'special', 'orderphone'] as const).map((key) => [key, order[key] ?? ''])),
      ...Object.fromEntries((['arrivetime', 'endtime'] as const).map((key) => [key, $formatStamp(order[key], MINUTE)])),
      price: String(order.payment ?? ''),
      ...(takesOffers(order) && { quoteway: '允许还价' }),
      ...(Number(order.quoteway) === FIXED_PRICE && { quoteway: '一口价' }),
    })
    if (statusOf(order) === WAITING) saved.paid = order.payment ?? 0
  }

  const detail = $Loader({
    apiname: 'florist/getFloristTransOrderDetail',
    param: { id: id ?? '', order_type: PUBLISH },
    loaded: (reply) => reply?.data && void take(reply.data),
  })

  async function addAddress(): Promise<void> {
    const query = { selectType: 'select', address: place.address ? JSON.stringify(place.address) : '' }
    const answer = await $selectData<TransferAddress>(pageLink('/pages/transferorder/addAddress', query))
    if (answer) setAddress(answer)
  }

  /** Fills in what a photo of a written order tells. */
  async function getImageTextOcr(): Promise<void> {
    const chosen = await $chooseImages({ count: 1 })
    const [photo] = chosen ? await $uploadFiles(chosen.path).catch(() => []) : []
    const read = photo && (await $send('florist/testImageRecognition', { image: photo.url }))?.data
    if (!read) return
    Object.assign(form, { greeting: read.greeting_content ?? '', special: read.special ?? '', receiver: read.receiver ?? '' })
    setAddress({ receiver: read.receiver, telphone: read.phone }, read.address ?? '')
  }

  return { form, ...toRefs(place), saved, hasSavedNew, detail, beginNext, addAddress, getImageTextOcr }
}
