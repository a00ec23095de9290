/*
 * Holds the form of a new post from the opening query to the saved record. `loadChoices` and
 * `loadSubject` both fill it and may finish in either order, because a shared post's own tag wins
 * over the default one. The chosen place is kept beside the form, and `publish` checks the form,
 * uploads the media, looks up the address and saves, in that order.
 */
import { reactive, ref, shallowRef } from 'vue'
import { useInfoTags } from '@/features/social/info-tags'
import { cutPrice } from '@/features/social/post-rules'
import { usePageActions } from '@/services/actions/page-actions'
import { $lazyApi } from '@/services/api/lazy'
import { $toast } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { $monitor } from '@/services/monitor'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import { PAID, PUBLISHED } from '@/types/social/post'
import type { EditOptions, PostForm } from '@/types/social/post.api'

const MOST_PRODUCTS = 6
const MAP_START = { latitude: 30.6595, longitude: 104.0657 }

/** The ids of a query parameter such as "[5,6]". */
const idsIn = (text: string | undefined): number[] => (text?.match(/\d+/g) ?? []).map(Number)

/**
 * Gives the first fault as the text to show, or undefined when there is none. The permissions are
 * tested by type because 0, their starting value, would fail a truth test. A price matters only
 * where its permission is `PAID`.
 */
function faultOf(form: PostForm): string | undefined {
  if (form.products.length > MOST_PRODUCTS) return '最多只能关联6个商品'
  if (!form.images) return '请上传图片或视频'
  if (!form.tag_id) return '请选择发布类型'
  if (typeof form.permission !== 'number') return '请选择查看权限'
  if (typeof form.download_permission !== 'number') return '请选择下载权限'
  if (form.permission === PAID && !cutPrice(form.price)) return '请填写解锁价格'
  if (form.download_permission === PAID && !cutPrice(form.d_unlock_price)) return '请填写下载价格'
}

/** The post that is being written. `upload` sends its local files and answers the whole media list. */
export function useDraft(query: Record<string, string | undefined>, upload: () => Promise<unknown>) {
  const { $busy, $callapi, $chooseLocation, $redirectTo, $send } = usePageActions()
  const form = reactive<PostForm>({
    content: '',
    images: '',
    permission: 0,
    download_permission: 0,
    parent: 0,
    price: 0,
    d_unlock_price: 0,
    products: [],
    _reqkey: true,
  })
  const { tags, loadTags } = useInfoTags()
  const choices = shallowRef<EditOptions>()
  const place = shallowRef<Awaited<ReturnType<typeof $chooseLocation>>>()
  const failed = ref(false)

  async function loadChoices(): Promise<void> {
    ;[choices.value] = await Promise.all([$lazyApi('social/getEditInfo'), loadTags()])
    // Needs the tags awaited just above; `??=` keeps a tag that `takePost` has already set.
    form.tag_id ??= tags.value.find(({ key }) => key === 'fastshare')?.id
    failed.value = !choices.value || !tags.value.length
  }

  // An `infoid` of "[7]" gives 7. When both parameters name something, `loadSubject` takes the
  // post and leaves the products.
  const subject = { pids: idsIn(query.pids), info_id: idsIn(query.infoid)[0] }
  /** what the editor was opened to share has come: a draft without it would be another post */
  const isReady = ref(!subject.pids.length && !subject.info_id)
  const isUnknown = ref(false)

  async function takeProducts(): Promise<boolean> {
    const data = (await $callapi('user/getProducts', { q__id__in: subject.pids.join(',') }))?.data
    form.products = asList(data?.items)
    return !!data
  }

  async function takePost(info_id: number): Promise<boolean> {
    const post = (await $callapi('social/getInfoDetail', { info_id }))?.data
    // Without an answer the form stays as it was, so `loadSubject` can be called again.
    if (!post) return false
    Object.assign(form, { images: asList(post.image_list).join(';'), products: asList(post.products), parent: post.id })
    Object.assign(form, { tag_id: post.tag?.id ?? form.tag_id, price: post.price ?? 0, d_unlock_price: post.d_unlock_price ?? 0 })
    return true
  }

  /** The products, or the post, that the editor was opened to share. */
  async function loadSubject(): Promise<void> {
    // Once the subject has come, a further call must not overwrite what has been edited since.
    if (isReady.value) return
    isUnknown.value = false
    isReady.value = await (subject.info_id ? takePost(subject.info_id) : takeProducts())
    isUnknown.value = !isReady.value
  }

  async function choosePlace(): Promise<void> {
    // A chooser that returns nothing leaves the earlier place standing.
    place.value = (await $chooseLocation(MAP_START)) ?? place.value
  }

  // Without a place it adds no fields to the post. A failed address lookup still sends the
  // coordinates, with an empty `area_id`.
  async function placeFields(): Promise<Partial<PostForm>> {
    const { latitude, longitude, name } = place.value ?? {}
    if (!latitude || !longitude) return {}
    const reply = await $callapi('getAddressByLatLng', { latitude, longitude, coordtype: 'wgs84' })
    return { latitude, longitude, address: name ?? '', area_id: reply?.data?.area?.id ?? '' }
  }

  // The form is checked before the upload, so a faulty one sends no files. A failure at a later
  // step returns early and leaves the form filled for another try.
  const publish = oneAtATime(async () => {
    void $monitor({ content: '发布' })
    const fault = faultOf(form)
    if (fault) return void $toast(fault)
    // a failed upload has been told
    const images = await $busy(upload).catch(() => undefined)
    if (!images) return
    const located = await placeFields()
    // The later spreads win: the uploaded list replaces the local files in `form.images`, without
    // changing the form itself.
    const reply = await $send('social/saveInfo', { ...form, ...located, images: String(images) }, { busy: '正在发布...' })
    if (!reply?.data) return
    await $toast(reply.data.status === PUBLISHED ? '发布成功！' : '发布成功，请等待审核！')
    $redirectTo('/pages/social/index')
  })

  return { form, tags, choices, place, failed, isReady, isUnknown, loadChoices, loadSubject, choosePlace, publish }
}
