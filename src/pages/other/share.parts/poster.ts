/*
 * Works out the address of a poster and keeps it in reactive state, where the page's picture
 * element is to load it. `createPoster` first gets the picture of the code, since the address
 * contains it, and then raises a notice that stays until the page reports back through
 * `onPosterLoaded` or `onPosterError`, or calls `close`.
 */
import { reactive } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import { $apiurl } from '@/services/config/config'
import { $queryParam } from '@/services/config/url'
import { $toast } from '@/services/dialogs/dialogs'
import { $getQRCodeUrl } from '@/services/links/wechat'
import { useUserStore } from '@/store/user'
import { posterFields, posterPage, webAddress, type CodeType, type Shared } from './shared'

export type Poster = ReturnType<typeof usePoster>

/** The poster that the server draws of what is shared; while it has an address, it is what the page shows. */
export function usePoster(shared: Shared) {
  const { $doing, $done, $send } = usePageActions()
  const store = useUserStore()

  async function codePicture(): Promise<string> {
    if (poster.codetype === 'wxacode') {
      const reply = await $send('getWXAPageScene', { page: posterPage(shared) })
      if (reply?.data?.codeimg) return reply.data.codeimg
    }
    // Serves the 'qrcode' kind, and also 'wxacode' when the server gives no code picture.
    return $getQRCodeUrl(webAddress(shared))
  }

  async function createPoster(codetype: CodeType = poster.codetype): Promise<void> {
    poster.codetype = codetype
    const code = await codePicture()
    // The kind chosen last wins: if 'qrcode' is picked while the code for 'wxacode' is on its way,
    // the earlier call ends here and leaves the address alone.
    if (codetype !== poster.codetype) return
    const address = `${$apiurl}/utils/genposter.jpeg?${$queryParam(posterFields(shared, codetype, code, store.user))}`
    // a picture that is there already tells of no further load
    if (address !== poster.posterurl) $doing('正在生成海报...')
    poster.codeUrl = code
    poster.posterurl = address
  }

  function close(): void {
    $done()
    poster.posterurl = ''
  }

  function onPosterError(): void {
    close()
    void $toast('加载海报失败')
  }

  // Declared after the functions that use it, which works because none of them runs before this
  // line.
  const poster = reactive({ codetype: 'wxacode' as CodeType, posterurl: '', codeUrl: '' })
  return { state: poster, createPoster, onPosterLoaded: () => $done(), onPosterError, close }
}
