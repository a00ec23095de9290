/*
 * Checks an uploaded recording against the parameters sent with it and returns a fixed sentence.
 * Code 0 stands for a recording that fits, even a silent result, 2 for parameters that differ, and
 * 1 for anything that fails while reading.
 */
import { buffer } from 'node:stream/consumers'
import { BlobSource, Input, MP3 } from 'mediabunny'
import { serveFiles } from '../core/files'

/** Plays the speech recognition: it makes sure of the recording, and always hears the same. */
const HEARD = '今天玫瑰什么价格？'
/** seconds */
const SHORTEST = 0.5

async function recognise(body: Buffer, type = '') {
  // A Response parses the multipart form, for which it needs the original content type with its
  // boundary.
  const form = await new Response(new Uint8Array(body), { headers: { 'Content-Type': type } }).formData()
  const track = await new Input({ source: new BlobSource(form.get('file') as File), formats: [MP3] }).getPrimaryAudioTrack()
  const isAsSaid =
    track &&
    form.get('format') === 'mp3' &&
    (await track.getSampleRate()) === Number(form.get('sampleRate')) &&
    (await track.getNumberOfChannels()) === Number(form.get('numberOfChannels'))
  if (!isAsSaid) return { code: 2, msg: '音频与参数不符' }
  // Below half a second nothing is heard and the text is empty; exactly 0.5 seconds already gives
  // the sentence.
  return { code: 0, data: { text: (await track.computeDuration()) < SHORTEST ? '' : HEARD } }
}

serveFiles(/^\/utils\/asr$/, async (_url, response, request) => {
  const reply = await recognise(await buffer(request), request.headers['content-type']).catch(() => ({ code: 1, msg: '不是有效的音频' }))
  response.setHeader('Content-Type', 'application/json; charset=utf-8').end(JSON.stringify(reply))
})
