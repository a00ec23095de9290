/*
 * Keeps the draft of a question, its text and pictures, and sends it through the session. Typed
 * text, tips and repeated questions go by way of the draft and sendMessage, which uploads pictures
 * first; a tapped suggestion goes straight to send. The draft is cleared only after _send_message
 * has succeeded, so a question that fails can be sent again. A tip from the session state is asked
 * when the connection state changes.
 */
import { reactive, watch } from 'vue'
import { usePageActions } from '@/services/actions/page-actions'
import { $copyToClipboard } from '@/services/device/clipboard'
import { $vibrateShort } from '@/services/device/vibrate'
import { $msg, $toast } from '@/services/dialogs/dialogs'
import { decodedRecord } from '@/services/format/encode'
import type { MediaSource } from '@/services/media/media'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import type { Question, Suggestion, Tip } from '@/types/assistant/assistant'
import type { ShownMessage } from './messages'
import type { Session } from './session'

export type Asking = ReturnType<typeof useAsking>

export async function copy(text = ''): Promise<void> {
  await $toast((await $copyToClipboard(text)) ? '已复制' : '复制失败')
}

/** The question that is being put together, and every way to ask one. */
export function useAsking({ state, waiting, _send_message, reanswer }: Session, toBottom: () => void) {
  const { $autoUploads, $chooseImages, $goto, $query, $setQuery } = usePageActions()
  const draft = reactive({ messageText: '', selectedImgs: [] as string[], isMore: false, isVoice: false })

  async function send(question: Question): Promise<void> {
    if (!(await _send_message(question))) return
    // what has been typed since is the next question
    if (draft.messageText === question.content) draft.messageText = ''
    // Only a question with pictures uses them up; a text question leaves the selected ones for
    // later.
    if (question.data) draft.selectedImgs = []
    toBottom()
  }

  const sendMessage = oneAtATime(async (kind: 'text' | 'picture') => {
    if (waiting.value) return
    $vibrateShort()
    const content = draft.messageText
    // Blank text is not sent, but other text goes out untrimmed, so that send can compare it with
    // the draft.
    if (kind === 'text') return content.trim() ? send({ content }) : undefined
    if (!draft.selectedImgs.length) return
    // the upload tells of its failure itself
    const data = await $autoUploads({ images: draft.selectedImgs.join(';') }, 'images').catch(() => null)
    // After a failed upload data is null, and both text and pictures stay in the draft.
    if (data) await send({ content, data })
  })

  /** As if it had been typed. */
  async function ask(text = '', kind: 'text' | 'picture' = 'text'): Promise<void> {
    // Replaces whatever was typed, because sendMessage reads the text from the draft.
    draft.messageText = text
    await sendMessage(kind)
    // what could not go out has to be seen
    if (draft.messageText) draft.isVoice = false
  }

  const pick = async (count: number, source?: MediaSource) =>
    count > 0 ? ((await $chooseImages({ count, sourceType: source && [source] }))?.paths.slice(0, count) ?? []) : []

  async function addImg(source: MediaSource = 'album'): Promise<void> {
    const paths = await pick(source === 'camera' ? 1 : state.maxPictureCount - draft.selectedImgs.length, source)
    draft.selectedImgs.push(...paths)
  }

  // The text goes with the last picture; while others remain it is kept.
  function delImg(index: number): void {
    draft.selectedImgs.splice(index, 1)
    if (!draft.selectedImgs.length) draft.messageText = ''
  }

  async function setTip({ type, title, value }: Tip): Promise<void> {
    if (type === 'text') return ask(value || title)
    // A tip that is neither text nor image gets no path and ends here, as does a picture choice
    // that was called off.
    const [path] = type === 'image' ? await pick(1) : []
    if (!path) return
    draft.selectedImgs.push(path)
    await ask(value || title, 'picture')
  }

  const onGuessTap = oneAtATime(async ({ title, query, url, msg }: Suggestion) => {
    if (query && !(await $query(query))) return
    // An address comes before a message, and the title is sent as a question only when there is
    // neither.
    await (url ? $goto(url) : msg ? $msg(msg) : send({ content: title }))
  })

  async function setFeedback(message: ShownMessage, key: string): Promise<void> {
    $vibrateShort()
    if (key === 'copy') return copy(message.content)
    if (waiting.value) return $toast('请等待其他消息处理完毕')
    const at = state.messages.indexOf(message)
    // The newest message is answered again in place. For an older one the message before it is
    // taken as its question: at index 2 of 5, the content of index 1 is asked anew.
    await (at === state.messages.length - 1 ? reanswer(message) : ask(state.messages[at - 1]?.content))
  }

  watch(
    () => state.ws_connected,
    () => {
      $setQuery({ tip: undefined })
      // A tip that cannot be read becomes an empty one, which has no type, so setTip does nothing.
      return setTip(decodedRecord<Tip>(state.tip) ?? {})
    },
  )

  return { draft, sendMessage, ask, addImg, delImg, setTip, onGuessTap, setFeedback }
}
