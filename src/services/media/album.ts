import { saveFile } from '@/runtime/downloads'
import type { Actor } from '@/runtime/pages'
import { canShareFile, shareFile } from '@/runtime/share'
import { platform } from '@/runtime/system'
import { $query, $toast } from '@/services/dialogs/dialogs'

/**
 * Puts a picture or a video into the phone's album, and shows what has come of it. An iPhone's browser keeps downloads
 * among the files: there only the share sheet leads into the album. That opens within a tap, and the one that began the
 * download is over, so a question brings a new one.
 */
export async function saveToAlbum(by: Actor, content: Blob, name: string, saved: string): Promise<void> {
  const file = new File([content], name, { type: content.type })
  if (platform === 'ios' && canShareFile(file)) {
    const line = content.type.startsWith('video') ? '存储视频' : '存储图像'
    if ((await $query(by, `请在接下来的菜单中选择“${line}”，即可保存到相册`)) && !(await shareFile(file))) void $toast('保存失败')
    return
  }
  saveFile(file, name)
  void $toast(platform === 'ios' ? '已保存到“文件”的下载项中' : saved)
}
