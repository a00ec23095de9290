/*
 * Builds the row of places to share to, leaving out those that are excluded or do not suit the
 * thing or the user. Which targets appear is settled once, when `targetsOf` is called; the work
 * itself waits in each target's `run`. Sharing to WeChat and to the system falls back on a message
 * or on copying the link where the platform does not offer it.
 */
import { encodePart } from '@/runtime/address-part'
import { shareText } from '@/runtime/share'
import { findWeChat, type WeChatShare } from '@/runtime/wechat'
import type { PageActions } from '@/services/actions/page-actions'
import { $copyToClipboard } from '@/services/device/clipboard'
import { $msg, $toast } from '@/services/dialogs/dialogs'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import { useUserStore } from '@/store/user'
import { downLoad } from './post-media'
import { cutTitle, webAddress, weChatCard, type Shared } from './shared'

export interface Target {
  label: string
  icon: string
  tint: string
  /** sends no analytics event */
  silent?: boolean
  run: () => unknown
}

interface Sheet {
  shared: Shared
  /** names of the targets to leave out */
  excludes: string[]
  /**
   * A function, so that a card carries the words as they stand when the target is pressed, not
   * when the row was built.
   */
  typed: () => string
  createPoster: () => Promise<void>
}

/** Where the thing can go, in the order of the row. */
export function targetsOf(actions: PageActions, { shared, excludes, typed, createPoster }: Sheet): Target[] {
  const isPost = shared.model === 'SocialInfo'
  // Only a signed-in user may post, and only a product or another post can be put into one.
  const mayPost = !!useUserStore().user.id && (isPost || shared.model === 'Product')
  // Asked for as soon as the row is built; later presses on the download await this same answer
  // and send no further request.
  const post = isPost ? actions.$callapi('social/getInfoDetail', { info_id: Number(shared.objid), download: true }) : undefined

  async function shareToWX(scene: WeChatShare['scene']): Promise<void> {
    // A failed look-up counts as no WeChat, and leads to the advice below.
    const wechat = await findWeChat().catch(() => undefined)
    if (wechat) wechat.share(weChatCard(shared, typed(), scene))
    else await $msg('直接分享到微信需要使用手机App。您可以复制链接或保存海报，再到微信中发送。')
  }

  function shareToSocial(): void {
    // The editor is given a JSON list even for one thing, under `infoid` for a post and `pids` for
    // a product.
    void actions.$goto(`/pages/social/edit?${isPost ? 'infoid' : 'pids'}=${encodePart(JSON.stringify([shared.objid]))}`)
  }

  async function copyUrl(done = '链接已复制'): Promise<void> {
    const copied = await $copyToClipboard(`${cutTitle(shared)} ${webAddress(shared)}`)
    void $toast(copied ? done : '复制失败')
  }

  async function appShare(): Promise<void> {
    // The copied link steps in when `shareText` reports false, with a text that says why.
    if (!(await shareText(cutTitle(shared), webAddress(shared)))) await copyUrl('浏览器不支持系统分享，链接已复制')
  }

  // Without a reply or a picture in it the address is undefined, which `downLoad` answers with a
  // toast.
  const saveMedia = oneAtATime(async () => downLoad(actions, (await post)?.data?.image_list?.[0]))
  const offers = (name: string) => !excludes.includes(name)
  // The order here is the order on the page. The last entry is always shown, so the row is never
  // empty.
  const targets: [shown: boolean, Target][] = [
    [offers('wxfriend'), { label: '微信好友', icon: 'i-ph-wechat-logo-fill', tint: '#07c160', run: () => shareToWX('session') }],
    [offers('moments'), { label: '朋友圈', icon: 'i-ph-aperture-fill', tint: '#3fb24a', run: () => shareToWX('timeline') }],
    [offers('social') && mayPost, { label: 'Tavimo', icon: 'i-ph-play-circle-fill', tint: '#ec4a76', silent: true, run: shareToSocial }],
    [offers('poster'), { label: '海报', icon: 'i-ph-image-fill', tint: '#f58a1f', run: oneAtATime(() => createPoster()) }],
    [isPost, { label: '下载', icon: 'i-ph-download-simple-bold', tint: '#7a5af5', run: saveMedia }],
    [offers('poster'), { label: '复制链接', icon: 'i-ph-link-bold', tint: '#2f7cf6', run: () => copyUrl() }],
    [true, { label: '更多', icon: 'i-ph-dots-three-bold', tint: '#7b8591', silent: true, run: appShare }],
  ]
  return targets.filter(([shown]) => shown).map(([, target]) => target)
}
