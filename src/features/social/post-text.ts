import { $maskPhone, $substring } from '@/services/format/text'

/** Hides the first phone number, mail address and account name in what a member wrote. */
export const maskSensitive = (text: unknown): string =>
  $maskPhone(String(text ?? ''))
    .replace(/[\w.-]+@[a-zA-Z\d-]+(\.[a-zA-Z\d]+)*\.[a-zA-Z]{2,6}/, '***')
    .replace(/([a-zA-Z]{2})[\w-]{2,16}([\w-]{2})/, '$1***$2')

/** A topic runs from its "#" to a blank or a punctuation mark, which is dropped. */
const TOPIC = /(#[^ -/:-@[-`{-~·！￥…（）—《》？：“”【】、；‘，。]*).?/su

/** A post's text as it is shown: its topics and what stands between them. */
export const getContent = (content: unknown): { text: string; isTopic: boolean }[] =>
  $substring(maskSensitive(content), 60)
    .split(TOPIC)
    .map((text, at) => ({ text, isTopic: at % 2 === 1 }))
    .filter(({ text }) => text)

export const withoutPictographs = (text: string): string => text.replace(/[\u{1F300}-\u{1F64F}\u{1F680}-\u{1F6FF}]/gu, '')
