import { dropFile, keepFile } from '@/runtime/files'
import { compressImage, type ImageCompression } from '@/runtime/media/compress-image'
import type { VideoCompression } from '@/runtime/media/compress-video'
import { pickFiles } from '@/runtime/media/pick'
import { videoInfo } from '@/runtime/media/video-info'
import { needCode } from '@/runtime/need-code'
import type { Actor } from '@/runtime/pages'
import { canRecord, type RecorderOptions } from '@/runtime/recorder/options'
import { $checkPermission } from '@/services/device/permission'
import { $choiceAction, $doing, $done, $toast } from '@/services/dialogs/dialogs'

export type MediaSource = 'album' | 'camera'

const isOnly = (sources: MediaSource[], source: MediaSource) => sources.every((each) => each === source)

/** Asks where to take it from; closing the sheet means the album. */
const askSource = async (by: Actor, lines: string[]): Promise<MediaSource[]> =>
  (await $choiceAction(by, lines)) === 1 ? ['camera'] : ['album']

export interface ImageChoice {
  /** at most this many, 1 unless given */
  count?: number
  /** asked for unless given */
  sourceType?: MediaSource[]
  sizeType?: 'original' | 'compressed'
  compress?: ImageCompression
}

export interface ChosenImages {
  errMsg: string
  /** local addresses, for `<img>` and for uploads */
  tempFilePaths: string[]
  /** the one picture, for a count of 1 */
  path: string
  /** all of them, for any other count */
  paths: string[]
}

/** Lets the user pick pictures or take one. Nothing when there is none in the end. */
export async function $chooseImages(
  by: Actor,
  { count = 1, sourceType, sizeType, compress }: ImageChoice = {},
): Promise<ChosenImages | undefined> {
  const sources = sourceType?.length ? sourceType : await askSource(by, ['从相册选择', '拍照'])
  const onlyCamera = isOnly(sources, 'camera')
  if (!(await $checkPermission(by, onlyCamera ? 'camera' : 'photo'))) return
  const files = await pickFiles({ kind: 'image', count, camera: onlyCamera ? 'back' : undefined })
  if (!files.length) return

  const compression = compress ?? (sizeType === 'compressed' ? {} : undefined)
  const paths: string[] = []
  for (const file of files) paths.push(keepFile(compression ? await smaller(file, compression) : file))
  return { errMsg: 'chooseImage:ok', tempFilePaths: paths, path: paths[0]!, paths }
}

/** A picture that cannot be made smaller is used as it is. */
async function smaller(file: File, compression: ImageCompression): Promise<File> {
  try {
    return await compressImage(file, compression)
  } catch (error) {
    console.warn('a picture stays uncompressed', error)
    return file
  }
}

export interface VideoChoice {
  /** asked for unless given */
  sourceType?: MediaSource[]
  camera?: 'back' | 'front'
  /** applied to large videos */
  compress?: VideoCompression
  /** makes a video of any size smaller */
  compressed?: boolean
  /** seconds; what the camera has recorded beyond them is cut off */
  maxDuration?: number
  /** records with the app's own recorder, where the phone can */
  shortVideo?: Partial<RecorderOptions>
}

export interface ChosenVideo {
  errMsg: string
  /** local address */
  tempFilePath: string
  /** bytes, as it was picked */
  size: number
  /** bytes, where it was made smaller */
  newsize?: number
  /** seconds */
  duration: number
  width: number
  height: number
  /** local address of a picture of it; only from the app's own recorder */
  coverPath?: string
}

/** bytes; smaller videos are not worth the wait */
const LARGE_VIDEO = 10_485_760

/** Lets the user pick a video or record one. Nothing when there is none in the end. */
export async function $chooseVideo(by: Actor, choice: VideoChoice = {}): Promise<ChosenVideo | null | undefined> {
  const { sourceType, camera = 'back', compress, compressed, maxDuration = 60, shortVideo } = choice
  const sources = sourceType?.length ? sourceType : await askSource(by, ['从相册选择视频', '录制视频'])
  if (!(await $checkPermission(by, isOnly(sources, 'album') ? 'file' : 'video'))) return
  if (shortVideo && !isOnly(sources, 'album') && $isSupportShortVideoRecord()) return recordShortVideo(shortVideo, camera)
  const isFilmed = isOnly(sources, 'camera')
  const [picked] = await pickFiles({ kind: 'video', count: 1, camera: isFilmed ? camera : undefined })
  const file = picked && isFilmed ? await noLongerThan(by, maxDuration, picked) : picked
  if (!file) return
  const isDue = compressed || (compress && file.size > LARGE_VIDEO)
  const small = isDue ? await smallerVideo(by, file, compress ?? { quality: 'medium' }) : undefined
  const tempFilePath = keepFile(small ?? file)
  return { errMsg: 'chooseVideo:ok', tempFilePath, size: file.size, newsize: small?.size, ...(await videoInfo(tempFilePath)) }
}

export const $isSupportShortVideoRecord = canRecord

async function recordShortVideo(options: Partial<RecorderOptions>, camera: 'back' | 'front'): Promise<ChosenVideo | null> {
  const recorder = await needCode(() => import('@/runtime/recorder/record'))
  const take = await recorder?.record(options, camera)
  if (!take) return null
  const { file, cover, ...info } = take
  return { errMsg: 'chooseVideo:ok', tempFilePath: keepFile(file), coverPath: cover && keepFile(cover), size: file.size, ...info }
}

/** The phone's camera cannot be told when to stop. */
async function noLongerThan(by: Actor, seconds: number, file: File): Promise<File | undefined> {
  const path = keepFile(file)
  const { duration } = await videoInfo(path)
  dropFile(path)
  if (duration <= seconds) return file
  $doing(by)
  try {
    const editor = await needCode(() => import('@/runtime/media/compress-video'))
    return await editor?.trimVideo(file, seconds)
  } catch (error) {
    console.warn('a video could not be cut', error)
    void $toast(`视频不能超过${seconds}秒`, 2000)
  } finally {
    $done(by)
  }
}

async function smallerVideo(by: Actor, file: File, compression: VideoCompression): Promise<File | undefined> {
  $doing(by)
  try {
    const editor = await needCode(() => import('@/runtime/media/compress-video'))
    return await editor?.compressVideo(file, compression)
  } catch (error) {
    console.warn('a video stays uncompressed', error)
  } finally {
    $done(by)
  }
}
