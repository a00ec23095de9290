import { recordIn } from '@/services/format/value'
import { MESSAGE_TYPES, type ChatCard, type ChatMessage } from '@/types/chat/chat'

/** A message whose content has been read. */
export interface Line extends ChatMessage {
  /** what the JSON of a sticker, a card or a choice holds */
  fields: ChatCard & { url?: string; width?: number; height?: number; choices?: { text: string }[] }
}

const WITH_JSON: unknown[] = [MESSAGE_TYPES.sticker, MESSAGE_TYPES.link, MESSAGE_TYPES.choice]

export function lineOf(message: ChatMessage): Line {
  const fields = WITH_JSON.includes(message.type) ? recordIn<Line['fields']>(message.content) : {}
  const line = { ...message, content: String(message.content ?? ''), translation: message.translation ?? null, fields: fields ?? {} }
  return fields ? line : { ...line, type: MESSAGE_TYPES.text, content: '消息错误！' }
}

/** A field of a card; some senders write the word for one that is missing. */
export const given = (value: unknown): string => (typeof value === 'string' && value !== 'null' ? value : '')

/** A text in pieces, of which those that name a face have its picture. */
export const segmentsOf = (text: string, faceMap: Map<string, string>): { text: string; face?: string }[] =>
  text
    .split(/(\[[^[\]]*\])/)
    .map((piece, at) => ({ text: piece, face: at % 2 ? faceMap.get(piece.slice(1, -1)) : undefined }))
    .filter((segment) => segment.text)

/** The picture of a message that can be seen on the whole screen. */
export const pictureOf = ({ type, content, fields }: Line): string =>
  type === MESSAGE_TYPES.img ? content : type === MESSAGE_TYPES.link ? given(fields.image) : ''
