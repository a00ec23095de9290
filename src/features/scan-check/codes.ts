import type { PageActions } from '@/services/actions/page-actions'
import { $ttsSound } from '@/services/device/sounds'
import { $toast } from '@/services/dialogs/dialogs'
import type { ScanOutcome } from './tally'

/** One code from the camera; "" when none was read. */
export async function scanCode({ $scanCode }: PageActions): Promise<string> {
  try {
    return (await $scanCode()).result
  } catch (error) {
    console.info('no code was read:', error)
    return ''
  }
}

/** A typed code; "" when the user cancels. A Chinese keyboard writes "——" for the dash. */
export async function askCode({ $prompt }: PageActions, text = ''): Promise<string> {
  const typed = await $prompt({ title: '请手动输入条码内容', placeholder: '请手动输入条码内容并确定', singleLine: true, text })
  return (typed ?? '').replace('——', '-')
}

/** The same for a bundle's label. It begins with "OI": the "O" is filled in, and whoever types the whole label types it again. */
export const askLabel = async (actions: PageActions): Promise<string> =>
  (await askCode(actions, 'O')).replace('OIOI', 'OI').replace(/^O?OI/i, 'OI')

/** Tells eye and ear what became of a code. */
export function announce(outcome: ScanOutcome, tellUnknown: (text: string) => unknown = $toast): void {
  if (outcome === 'unknown') void tellUnknown('当天没有该条码，请核对！')
  else void $toast(outcome === 'counted' ? '已扫' : '改条码重复扫')
  void $ttsSound(outcome === 'counted' ? '已扫' : '错误')
}
