/*
 * Turns the two review states of a certification into timeline entries and the text of the button
 * for changing it. The final state is looked at first, and the first review matters within it.
 * States are compared strictly, so they must arrive as numbers; an unknown or absent one gives no
 * entries and no button.
 */
import { CERTIFIED, FAILED, FIRST_PASSED, FIRST_REJECTED, type Certification } from '@/types/account/certification.api'

export interface TimelineEntry {
  text?: string
  icon: 'tick' | 'clock' | 'cross'
  reason?: string
  picture?: string
  tip?: string
}

export const SUCCESS_TIP = '实名认证成功'

/** How far the two reviews have come. */
export function showStatus({ status, initstatus, ...record }: Certification): TimelineEntry[] {
  const first = {
    text: `${initstatus === 0 ? '初审' : ''}${record.initstatus_text ?? ''}`,
    reason: record.initresult,
    picture: record.initimage,
  }
  const final = { text: record.status_text, reason: record.result, picture: record.resultimage }
  const passed = initstatus === FIRST_PASSED

  if (status === CERTIFIED) {
    // A first review still at 0 gets a tick here, since the final result stands; in a failed
    // record the same 0 gets a cross.
    return [
      { ...first, icon: passed || initstatus === 0 ? 'tick' : 'cross' },
      { ...final, icon: 'tick', tip: SUCCESS_TIP },
    ]
  }
  if (status === FAILED) {
    return [
      { ...first, icon: passed ? 'tick' : 'cross' },
      { ...final, icon: 'cross', tip: '您资料身份认证失败，请如实上传认证资料，若有疑问资询' },
    ]
  }
  if (status !== 0) return []
  if (passed) {
    return [
      { ...first, icon: 'tick', tip: '初审通过，请耐心等待复审，若有疑问资询' },
      { text: '复审处理中', icon: 'clock' },
    ]
  }
  if (initstatus === FIRST_REJECTED) {
    return [
      { ...first, icon: 'cross', tip: '初审拒绝，请重新提交认证，若有疑问资询' },
      { text: '复审未处理', icon: 'cross' },
    ]
  }
  const tip = '您资料已提交成功，Vandoro工作人员将会在在24小时内审核完成，若有疑问资询'
  // While neither review has happened, a single entry confirms the submission.
  return initstatus === 0 ? [{ text: '提交成功，待审核', icon: 'tick', tip }] : []
}

/** The button that leads back to the forms, where they can still be changed. */
export function redoText({ status, initstatus }: Certification): string | undefined {
  // A rejection at either review asks for a new certification; a record that nobody has reviewed
  // can simply be changed.
  if (status === FAILED || (status === 0 && initstatus === FIRST_REJECTED)) return '重新认证'
  return status === 0 && initstatus === 0 ? '修改' : undefined
}
