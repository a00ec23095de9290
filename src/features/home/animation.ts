import { ref, type Ref } from 'vue'
import { emitEvent, onEvent } from '@/runtime/events'
import { usePage } from '@/runtime/pages'
import { getStorage, setStorage } from '@/runtime/storage'
import { useFirstActions } from '@/services/actions/first-actions'
import { $wrapUrl } from '@/services/config/url'
import type { LaunchRecord } from '@/types/home/home'

/** An animation to show above a page. */
export interface AnimationRequest {
  /** address of its JSON file */
  url?: string
  /** the animation itself, in place of an address */
  animationData?: unknown
  /** where its pictures lie */
  assetsPath?: string
  /** what a tap on it opens */
  href?: string
  /** an animation that was tapped once is not shown again under the same key */
  key?: string | number
  show?: () => void
  close?: () => void
  click?: () => void
}

const PICTURE_TYPE = 1
const ANIMATION_TYPE = 2

const flagOf = (key: string | number) => `home-lottie-${key}`

export function markTapped({ key }: AnimationRequest): void {
  if (key) setStorage(flagOf(key), true)
}

export const isLaunchPicture = ({ image, type }: LaunchRecord): boolean => !!image && Number(type) === PICTURE_TYPE

/** The animation of a launch record, if it is one. */
export function launchAnimation({ image, imgtype, type, url: href, key }: LaunchRecord): AnimationRequest | undefined {
  if (!image || imgtype !== 'lottie' || Number(type) !== ANIMATION_TYPE) return
  return { url: $wrapUrl(String(image).includes('.json') ? image : `${image}/data.json`), href, key }
}

/** For a page that holds an animation window: plays an animation in it and opens the link of a tapped one. */
export function useAnimationWindow(): { animationShown: Ref<boolean>; playLottie: (request: AnimationRequest) => void } {
  const { $goto } = useFirstActions()
  const page = usePage()
  const animationShown = ref(false)

  function playLottie(request: AnimationRequest): void {
    if (request.key && getStorage(flagOf(request.key))) return
    emitEvent('lottie-options', request)
    animationShown.value = true
  }

  // every page hears of every tap; only the one on top was tapped
  onEvent<{ href?: string } | undefined>('lottie-click', (tap) => {
    if (page.shown && tap?.href) void $goto(tap.href)
  })
  return { animationShown, playLottie }
}
