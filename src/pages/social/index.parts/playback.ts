import { reactive, watch, type Ref } from 'vue'
import { onEvent } from '@/runtime/events'
import { onHide, onShow, usePage } from '@/runtime/pages'
import { $monitor } from '@/services/monitor'
import type { Post } from '@/types/social/post'

export type Playback = ReturnType<typeof usePlayback>

/** Whether the video on screen plays, and whether it is heard. */
export function usePlayback(current: Ref<Post | undefined>) {
  const page = usePage()
  /** the viewer's own pause outlasts a visit to another page */
  let pausedByTap = false

  const playback = reactive({
    paused: !page.shown,
    /** the browser gives no sound before a tap */
    muted: false,
    pause: () => void (playback.paused = true),
    toggle(): void {
      pausedByTap = playback.paused = !playback.paused
      void $monitor({ content: `视频 ${playback.paused ? '暂停' : '播放'}`, id: current.value?.id })
    },
    setMuted: (muted: boolean) => void (playback.muted = muted),
  })

  watch(current, () => {
    pausedByTap = false
    playback.paused = !page.shown
  })
  onShow(() => (playback.paused = pausedByTap))
  onHide(playback.pause)
  onEvent('social-video-pause', playback.pause)
  return playback
}
