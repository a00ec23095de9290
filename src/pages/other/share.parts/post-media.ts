/*
 * Fetches the media of a post and passes the file to the album; a failure on the way ends in a
 * toast, not in a rejection.
 */
import { downloadFile } from '@/runtime/downloads'
import type { PageActions } from '@/services/actions/page-actions'
import { $wrapUrl } from '@/services/config/url'
import { $toast } from '@/services/dialogs/dialogs'
import { saveToAlbum } from '@/services/media/album'

/** Saves the picture or the video of a post to the phone. */
export async function downLoad(actions: PageActions, downloadurl: string | undefined): Promise<void> {
  if (!downloadurl) return $toast('无可下载内容')
  // Read before `#video` and what follows it are cut from the address below.
  const isVideo = /#video|\.mp4/.test(downloadurl)
  actions.$doing('下载中', false)
  try {
    // The notice ends here whether the download succeeds or fails, before the album is asked.
    const { statusCode, file } = await downloadFile($wrapUrl(downloadurl.replace(/#video.*/, ''))).finally(() => actions.$done())
    if (statusCode !== 200) throw new Error(`status ${statusCode}`)
    // 'image/png' gives 'png'; a file without such a type falls back on what the address told.
    const extension = /^(?:image|video)\/(\w+)/.exec(file.type)?.[1] ?? (isVideo ? 'mp4' : 'jpg')
    await saveToAlbum(actions, file, `vandoro-${Date.now()}.${extension}`, '保存成功，请到相册查看')
  } catch (error) {
    console.warn('the media of a post were not saved', error)
    void $toast('保存失败，请稍后重试')
  }
}
