import { reactive } from 'vue'
import type { Quality } from '@/runtime/live/engine'
import { asList } from '@/services/format/list'
import type { Song } from '@/types/live/room'
import type { AudioVideo } from './audio-video'

export interface RoomSettings {
  song: Song | null
  /** 0 to 10 */
  musicVolume: number
  soundVolume: number
  loop: 'single' | 'random' | 'no'
  /** the cues for a request to speak, and for an entry */
  micVolume: 'close' | 'shake' | 'bell'
  audienceVolume: 'open' | 'close'
  resolution: keyof typeof QUALITIES
  quality: Quality
  /** the music is meant to play */
  bgmStatus: boolean
  /** chat lines are spoken to the host */
  voiceBroadcast: boolean
}

export const QUALITIES = {
  sd: { maxBitrate: 900, minBitrate: 600, videoHeight: 640, videoWidth: 360 },
  hd: { maxBitrate: 1300, minBitrate: 850, videoHeight: 960, videoWidth: 540 },
  ultrahd: { maxBitrate: 1800, minBitrate: 1200, videoHeight: 1280, videoWidth: 720 },
  bluray: { maxBitrate: 3000, minBitrate: 2000, videoHeight: 1920, videoWidth: 1080 },
}

/** The host's settings, and what they do to the stream. */
export function useSettings({ engine }: AudioVideo, musics: Song[] | null | undefined) {
  const songs = asList(musics)
  const setupObj = reactive<RoomSettings>({
    song: null,
    musicVolume: 6,
    soundVolume: 10,
    micVolume: 'bell',
    audienceVolume: 'open',
    loop: 'random',
    resolution: 'bluray',
    quality: QUALITIES.bluray,
    bgmStatus: true,
    voiceBroadcast: false,
  })
  engine()?.setQuality(setupObj.quality)

  function play(song: Song): void {
    engine()?.music.playMusic(song.url, () => {
      if (setupObj.loop !== 'no') play(setupObj.loop === 'single' ? song : songs[Math.floor(Math.random() * songs.length)]!)
    })
  }

  const pauseMusic = (paused: boolean) => engine()?.music.pauseMusic(paused || !setupObj.song)

  function saveSetup(saved: RoomSettings): void {
    const isNewSong = saved.song?.url !== setupObj.song?.url
    if (saved.resolution !== setupObj.resolution) engine()?.setQuality(saved.quality)
    Object.assign(setupObj, saved)
    engine()?.music.setVolumes({ voice: saved.soundVolume / 10, music: saved.musicVolume / 10 })
    if (!isNewSong) return
    if (saved.song) play(saved.song)
    pauseMusic(!saved.bgmStatus)
  }

  return { setupObj, songs, saveSetup, pauseMusic }
}
