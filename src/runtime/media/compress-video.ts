import { ALL_FORMATS, BlobSource, BufferTarget, Conversion, Input, Mp4OutputFormat, Output, Quality } from 'mediabunny'

export interface VideoCompression {
  quality?: 'low' | 'medium' | 'high'
  /** kilobits a second, where no quality is named */
  bitrate?: number
  /** frames a second */
  fps?: number
  /** share of its width and height that stays */
  resolution?: number
}

/** the longer side of a picture, px */
const LONGEST_SIDE = { low: 960, medium: 1280, high: 1920 }

/** The first seconds of a video, as MP4. Rejects where the browser cannot make them. */
export async function trimVideo(file: File, seconds: number): Promise<File> {
  const input = new Input({ source: new BlobSource(file), formats: ALL_FORMATS })
  const output = new Output({ format: new Mp4OutputFormat(), target: new BufferTarget() })
  const conversion = await Conversion.init({ input, output, trim: { end: seconds } })
  if (!conversion.isValid || conversion.discardedTracks.length) throw new Error('trimVideo:fail this browser cannot encode it')
  await conversion.execute()
  return asMp4(output.target.buffer!, file)
}

const asMp4 = (data: ArrayBuffer, { name }: File) => new File([data], `${name.replace(/\.\w+$/, '')}.mp4`, { type: 'video/mp4' })

/** Encodes a video anew, as MP4 with its sound. Rejects where the browser cannot, or where that would not make it smaller. */
export async function compressVideo(file: File, { quality, bitrate, fps, resolution = 1 }: VideoCompression): Promise<File> {
  const input = new Input({ source: new BlobSource(file), formats: ALL_FORMATS })
  const output = new Output({ format: new Mp4OutputFormat(), target: new BufferTarget() })
  const conversion = await Conversion.init({
    input,
    output,
    video: async (track) => {
      const [width, height] = [await track.getDisplayWidth(), await track.getDisplayHeight()]
      const scale = Math.min(resolution, quality ? LONGEST_SIDE[quality] / Math.max(width, height) : 1)
      return {
        // encoders want even numbers
        width: 2 * Math.round((width * scale) / 2),
        frameRate: fps,
        quality: new Quality(quality || !bitrate ? (quality ?? 'medium') : { bitrate: bitrate * 1000 }),
        forceTranscode: true,
      }
    },
  })
  // a video without its sound is no smaller version of it
  if (!conversion.isValid || conversion.discardedTracks.length) throw new Error('compressVideo:fail this browser cannot encode it')
  await conversion.execute()
  const data = output.target.buffer!
  if (data.byteLength >= file.size) throw new Error('compressVideo:fail it would not get smaller')
  return asMp4(data, file)
}
