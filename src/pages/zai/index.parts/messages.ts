/*
 * Turns assistant records into messages ready to draw and keeps a chat's list of them in order.
 * mergeMessages finds the kept message by id and hands it with the new record to _wrap_message,
 * which derives the underscored fields anew but carries over what the user unfolded or turned. The
 * list and its messages are changed in place. refreshGuesswork and toggleProducts alter the same
 * derived fields, and the next merge reads them back from there.
 */
import { asList } from '@/services/format/list'
import type { AssistantMessage, ProductCard, Suggestion } from '@/types/assistant/assistant'

export interface ChoiceGroup {
  title: string
  items: { title: string; value: string }[]
}

/** A message with what is drawn of it. */
export interface ShownMessage extends AssistantMessage {
  _isme: boolean
  /** the first one, or all when unfolded */
  _products: ProductCard[]
  _images: string[]
  _choices: Suggestion[]
  /** where among all suggestions those that are shown begin */
  _choices_from: number
  _feedbacks: typeof FEEDBACKS
  _choice_groups: ChoiceGroup[]
}

/** What decides how messages look. */
export interface Reader {
  me: { id: number | string } | null
  message_choices_show_length: number
}

const FEEDBACKS = [
  { key: 'copy', icon: 'i-ph-copy', name: '复制' },
  { key: 'refresh', icon: 'i-ph-arrow-clockwise', name: '重新回答' },
]
const ENDED = [100, -2]
/**
 * The lazy group ends at the first closing fence, so two blocks are cut separately. A block whose
 * closing fence has not arrived stays in the text.
 */
const CHOICES_BLOCK = /[\r\n]*```choices([\s\S]*?)```/g

/**
 * Both bounds count: status 10 is thinking and being written, 11 only being written, 100 neither.
 */
const statusWithin = (message: AssistantMessage | undefined, most: number) =>
  typeof message?.status === 'number' && message.status >= 0 && message.status <= most
export const isBeingWritten = (message?: AssistantMessage): boolean => statusWithin(message, 99)
export const isThinking = (message: AssistantMessage): boolean => statusWithin(message, 10)

function cutChoices(text: string): { content: string; _choice_groups: ChoiceGroup[] } {
  const _choice_groups: ChoiceGroup[] = []
  const content = text.replace(CHOICES_BLOCK, (_block, inside: string) => {
    // The piece after the last line break is dropped: " Size\n- S\n- M\n" gives the title and two
    // lines.
    const [title, ...lines] = inside.split('\n').slice(0, -1)
    const values = lines.map((line) => line.replace(/^\s*-/, '').trim()).filter(Boolean)
    if (title?.trim() && values.length)
      _choice_groups.push({ title: title.trim(), items: values.map((value) => ({ title: value, value })) })
    return ''
  })
  return { content, _choice_groups }
}

/** So many suggestions from a place on, in a circle. */
function suggestionsFrom(message: AssistantMessage, from: number, count: number) {
  const all = asList(message.data?.choices)
  // With 7 suggestions, a start of 5 and a count of 5, places 5, 6, 0, 1, 2 are shown. An empty
  // list would give NaN without the 1.
  const _choices_from = from % (all.length || 1)
  return { _choices_from, _choices: [...all.slice(_choices_from), ...all.slice(0, _choices_from)].slice(0, count) }
}

export const refreshGuesswork = (message: ShownMessage, count: number): void =>
  void Object.assign(message, suggestionsFrom(message, message._choices_from + count, count))

export function toggleProducts(message: ShownMessage): void {
  // The present length is the only record of folding; an undefined end takes the whole list.
  message._products = asList(message.data?.products).slice(0, message._products.length > 1 ? 1 : undefined)
}

/** An arriving record laid over the kept one. What the user has unfolded or turned stays while its list does. */
export function _wrap_message(record: AssistantMessage, kept: ShownMessage | undefined, reader: Reader): ShownMessage {
  // Fields that the record lacks stay as kept. Without new content the choice groups stay too,
  // because the kept content has already lost its blocks.
  const message = { ...kept, ...record }
  const stays = (list: 'products' | 'choices') =>
    !!kept && kept.status === message.status && kept.data?.[list]?.length === message.data?.[list]?.length
  const _isme = !!kept?._isme || (!!message.user && !!reader.me && String(message.user.id) === String(reader.me.id))
  return {
    ...message,
    ...(kept && record.content === undefined ? { _choice_groups: kept._choice_groups } : cutChoices(String(record.content ?? ''))),
    ...suggestionsFrom(message, stays('choices') ? kept!._choices_from : 0, reader.message_choices_show_length),
    _isme,
    _products: asList(message.data?.products).slice(0, stays('products') ? kept!._products.length : 1),
    _images: asList(message.data?.images?.split(';')).filter(Boolean),
    _feedbacks: !_isme && ENDED.includes(message.status!) ? FEEDBACKS : [],
  }
}

/** Merges records into a chat's messages. In whatever order they come, no newer version is lost. */
export function mergeMessages(messages: ShownMessage[], records: AssistantMessage[] | undefined, reader: Reader): void {
  const before = messages.length
  for (const record of asList(records)) {
    // With version 3 kept, a record with 2 or none is skipped, while 3 and 4 are applied.
    const kept = messages.find(({ id }) => id === record.id)
    if (!kept) messages.push(_wrap_message(record, undefined, reader))
    else if (record.v && record.v >= (kept.v ?? 0)) Object.assign(kept, _wrap_message(record, kept, reader))
  }
  if (messages.length > before) messages.sort((a, b) => a.id - b.id)
}
