/*
 * Records speech while a bar is held and hands the recognised text to onText. The variable hold
 * stands for the press in progress; startRecord compares it with its own object after waiting,
 * since the finger may have lifted and a new press begun. endRecord takes the press before
 * dropRecord clears it, checks distance and length, and sends the recording through speech2Text.
 */
import { onScopeDispose, ref } from 'vue'
import { dropFile, keepFile, uploadFile } from '@/runtime/files'
import { onHide } from '@/runtime/pages'
import { recordVoice, type Recording } from '@/runtime/voice/recording'
import { usePageActions } from '@/services/actions/page-actions'
import { AI_HOST } from '@/services/config/config'
import { $toast } from '@/services/dialogs/dialogs'
import { recordIn } from '@/services/format/value'
import type { ApiResult } from '@/types/contract'

const recorderParam = { format: 'mp3', sampleRate: 8000, numberOfChannels: 1 } as const
/** px between touch and release that cancel */
const CANCEL_DISTANCE = 20
/**
 * Milliseconds, counted from the open microphone and not from the touch.
 */
const SHORTEST = 1200
const NO_LEAVE = '需要麦克风权限才能使用语音转文字功能'

/** One press of the bar. */
interface Hold {
  startClientY: number
  startTime?: number
  recording?: Recording
}

/** What was heard; rejects with what went wrong. */
async function speech2Text(recording: Recording): Promise<string | undefined> {
  const path = keepFile(await recording.file())
  const fields = Object.fromEntries(Object.entries(recorderParam).map(([name, value]) => [name, String(value)]))
  const response = await uploadFile({ url: `${AI_HOST}/utils/asr`, path, name: 'file', fields }).finally(() => dropFile(path))
  const reply = recordIn<ApiResult<{ text?: string }>>(response.data)
  // endRecord shows what is thrown; the HTTP status stands in for a reply that could not be read.
  if (reply?.code !== 0) throw reply ?? { statusCode: response.statusCode }
  return reply.data?.text
}

/** Hold to talk. The finger may be gone before the microphone is open. */
export function useVoice(onText: (text: string) => unknown) {
  const { $busy, $checkPermission } = usePageActions()
  const isSpeaking = ref(false)
  let hold: Hold | undefined

  async function startRecord({ clientY }: { clientY: number }): Promise<void> {
    if (hold) return
    const own: Hold = (hold = { startClientY: clientY })
    const refuse = (text: string) => {
      if (hold === own) dropRecord()
      return $toast(text, 2000)
    }
    if (!(await $checkPermission('record'))) return refuse(NO_LEAVE)
    if (hold !== own) return
    isSpeaking.value = true
    try {
      const recording = await recordVoice(recorderParam)
      // Once the press is over, nothing else refers to this recording, so it must be stopped here.
      if (hold === own) Object.assign(own, { recording, startTime: Date.now() })
      else recording.stop()
    } catch (error) {
      await refuse((error as Error).name === 'NotAllowedError' ? NO_LEAVE : '无法使用麦克风')
    }
  }

  function dropRecord(): void {
    hold?.recording?.stop()
    hold = undefined
    isSpeaking.value = false
  }

  async function endRecord({ clientY }: { clientY: number }): Promise<void> {
    // Read before dropRecord resets both. A press still waiting for permission ends without a
    // message.
    const ended = isSpeaking.value ? hold : undefined
    dropRecord()
    // Either direction counts: from 400, a release at 380 or 420 cancels, one at 381 does not.
    if (!ended || Math.abs(clientY - ended.startClientY) >= CANCEL_DISTANCE) return
    if (!ended.recording || Date.now() - ended.startTime! < SHORTEST) return $toast('录音时长太短')
    const { recording } = ended
    let text
    try {
      text = await $busy(() => speech2Text(recording))
    } catch (failure) {
      return $toast(`识别失败${JSON.stringify(failure instanceof Error ? failure.message : failure)}`, 2000)
    }
    if (!text) await $toast('没检测到声音')
    else if (isAlive) onText(text)
  }

  let isAlive = true
  onHide(dropRecord)
  onScopeDispose(() => {
    isAlive = false
    dropRecord()
  })

  return { isSpeaking, startRecord, endRecord, dropRecord }
}
