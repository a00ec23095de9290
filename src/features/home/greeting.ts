import { ref, type Ref } from 'vue'
import { hideTabBar, showTabBar, usePage } from '@/runtime/pages'
import { getStorage, setStorage } from '@/runtime/storage'
import { $sleep } from '@/services/timing/sleep'
import type { LaunchRecord } from '@/types/home/home'
import { isLaunchPicture, launchAnimation, useAnimationWindow } from './animation'

const DAY = 86_400_000
/** a picture that is slow to come is not waited for any longer, ms */
const PATIENCE = 1500

const arrival = (address: string): Promise<unknown> => {
  const picture = new Image()
  picture.src = address
  return picture.decode().catch(() => {})
}

/** What the operators greet the user with: a picture once a day, or an animation. */
export function useGreeting(): {
  launchImageShow: Ref<boolean>
  skipLaunchImage: () => void
  animationShown: Ref<boolean>
  greet: (launch: LaunchRecord) => Promise<void>
} {
  const page = usePage()
  const { animationShown, playLottie } = useAnimationWindow()
  const launchImageShow = ref(false)

  async function greet(launch: LaunchRecord): Promise<void> {
    const shownAt = `home-image-${launch.key}`
    const last = Number(getStorage(shownAt))
    if (isLaunchPicture(launch) && (!last || Date.now() - last >= DAY)) {
      await Promise.race([arrival(launch.image!), $sleep(PATIENCE)])
      // one who has gone on meanwhile keeps his tabs, and sees the picture another time
      if (!page.shown) return
      setStorage(shownAt, Date.now())
      hideTabBar()
      launchImageShow.value = true
      return
    }
    const animation = launchAnimation(launch)
    if (animation) playLottie(animation)
  }

  function skipLaunchImage(): void {
    showTabBar()
    launchImageShow.value = false
  }

  return { launchImageShow, skipLaunchImage, animationShown, greet }
}
