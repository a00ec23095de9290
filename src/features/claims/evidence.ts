/*
 * Decides what evidence a claim still needs and limits its quantity to what was bought. The
 * quantity counts stems or bundles, depending on whether the item's norm begins with a number. The
 * checks return a text for the user, or undefined when nothing is lacking, and both are waived for
 * one problem type.
 */
import { asList } from '@/services/format/list'
import { $parseInt } from '@/services/format/number'
import type { ClaimContent, ClaimedItem } from '@/types/claims/claim.api'

export const PHOTOS = 3
export const VIDEO_COMPRESSION = { quality: 'medium', bitrate: 800, fps: 24, resolution: 1 } as const
/** the problem type that cannot be photographed */
const WITHOUT_EVIDENCE = '506'
const VIDEO_RULE =
  '为了更好的达成理赔，必须拍摄、上传涉及需售后的数量的视频，视频数量若与申请数量不相符的将不予受理。若有疑问请联系平台客服'

type Item = ClaimedItem | null | undefined

export const quantityTitle = (item: Item): string => (!item || item.norm?.includes('枝') ? '涉及数量(枝)' : '涉及数量(扎)')

export const picturesIn = (images: string | null | undefined): string[] =>
  String(images ?? '')
    .split(';')
    .filter(Boolean)

/**
 * Ids are compared as texts, so a numeric 506 matches too.
 */
const needsEvidence = ({ aftersalereason }: ClaimContent) => !asList(aftersalereason).map(String).includes(WITHOUT_EVIDENCE)

/** `stems` is 0 where a bundle is not counted in stems. */
const boughtOf = ({ norm, quantity }: ClaimedItem) => ({ stems: Number(/^\d+/.exec(norm!)?.[0] ?? 0), bundles: $parseInt(quantity) })

/** Nobody claims more than they have bought. */
export function clamped(quantity: ClaimContent['quantity'], item: Item): ClaimContent['quantity'] {
  // Without a norm there is no telling what was bought, so the quantity passes unchanged.
  if (!quantity || !item?.norm) return quantity
  const { stems, bundles } = boughtOf(item)
  if (stems > 1 && $parseInt(quantity) > stems * bundles) return stems * bundles
  // For 5 bundles, "7" becomes 5 and "1" stays as typed; a norm of one stem is not limited.
  return !stems && $parseInt(quantity) >= bundles ? bundles : quantity
}

export function missingPhotos(content: ClaimContent): string | undefined {
  if (needsEvidence(content) && picturesIn(content.images).length < PHOTOS) return '你提交的售后图片不足3张，请按要求拍摄上传以便准确受理！'
}

/** Of a claim whose quantity has been clamped. */
export function missingVideo(content: ClaimContent, item: Item): string | undefined {
  if (!needsEvidence(content) || content.video || !item?.norm) return
  const { stems, bundles } = boughtOf(item)
  const quantity = $parseInt(content.quantity)
  // A purchase of 11 stems or fewer never needs a video, however much of it is claimed.
  if (stems > 1 && stems * bundles > 11 && quantity >= 11) return `数量超过11枝，${VIDEO_RULE}`
  if (!stems && quantity >= 2) return `数量超过2扎，${VIDEO_RULE}`
}
