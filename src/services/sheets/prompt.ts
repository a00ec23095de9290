import { heldByPage, isGone, type Actor } from '@/runtime/pages'
import type { MenuAction } from '@/types/kit/menu-action'

export interface PromptOptions {
  title?: string
  /** what the field holds at first */
  text?: string
  /** keyboard of the one-line field */
  type?: 'text' | 'number' | 'decimal'
  placeholder?: string
  singleLine?: boolean
  height?: string
  maxlength?: number
  buttons?: MenuAction[]
  /** hands the text in: the dialog keeps what was typed until this says that it was taken */
  submit?: (text: string) => Promise<unknown>
}

export interface FormOptions<T = any> {
  /** descriptions of the fields, as `qx-form` takes them */
  fields?: object[]
  data?: Record<string, any>
  title?: string
  /** hands the record in, like that of a prompt */
  submit?: (record: T) => Promise<unknown>
}

/** Asks for a text, through the page's `qx-prompt`; null when the user cancels. */
export async function $prompt(by: Actor, options: PromptOptions = {}): Promise<string | null> {
  if (isGone(by)) return null
  return needed<{ open(options: PromptOptions): Promise<string | null> }>(by, 'prompt', 'qx-prompt').open(options)
}

/** Lets the user fill in a few fields, through the page's `qx-form-dialog`; nothing when the user cancels. */
export async function $form<T = Record<string, any>>(by: Actor, options: FormOptions<T>): Promise<T | null | undefined> {
  if (isGone(by)) return null
  return needed<{ show(options: FormOptions): Promise<T | null | undefined> }>(by, 'formdialog', 'qx-form-dialog').show(options)
}

function needed<T>(by: Actor, name: string, tag: string): T {
  const component = heldByPage<T>(by, name)
  if (!component) throw new Error(`未注入组件 <${tag} ref="${name}" />`)
  return component
}
