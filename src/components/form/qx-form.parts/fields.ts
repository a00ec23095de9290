/*
 * Turns the field descriptions of a form into rows and decides how each is edited, shown and
 * finished. The rows that `rowsOf` makes feed `valuesIn`, which finds the starting values, and
 * `isShown`, which tests a row against the current values; `finalValue` settles what is handed on.
 * Nothing is kept between calls.
 */
import { $deepCopy } from '@/services/format/value'
import type { FormField, FormFields } from '@/types/kit/form-field'

export type FormValues = Record<string, any>

/** A field as the form works with it. */
export interface FormRow extends FormField {
  placeholder: string
  /** stands apart from the row above */
  apart: boolean
}

const MEDIA = ['image', 'images', 'video']

export const isMedia = (field: FormField) => MEDIA.includes(field.type ?? '')
const hasChoices = (field: FormField) => Array.isArray(field.choices) && field.choices.length > 0

function hintOf(field: FormField): string {
  if (isMedia(field)) return '请上传'
  if (field.type === 'address') return '请设置'
  return field.type === 'area' || hasChoices(field) ? '请选择' : '请填写'
}

const OWN_INPUT = ['image', 'images', 'birthday', 'bool', 'area', 'video', 'signature']

/** What a field is edited with: the first that applies. */
export function inputOf(field: FormField): string {
  const { type = '', mode } = field
  // Stands before the check of `disable`, so a disabled address still gets its own input.
  if (type === 'address') return type
  if (field.disable) return 'none'
  if (OWN_INPUT.includes(type)) return type
  // With any mode but `multiselect`, choices are passed over and the field falls through to a text
  // input.
  if (hasChoices(field) && !mode) return 'choice'
  if (hasChoices(field) && mode === 'multiselect') return 'choices'
  return field.size === 'large' ? 'long text' : 'text'
}

export function rowsOf(fields: FormFields): FormRow[] {
  // An empty entry yields no row but marks the one after it as `apart`.
  return fields.flatMap((field, index) =>
    field
      ? [
          {
            ...$deepCopy(field),
            placeholder: field.placeholder || `${hintOf(field)}${field.title ?? ''}`,
            apart: index > 0 && !fields[index - 1],
          },
        ]
      : [],
  )
}

export function valuesIn(record: FormValues | null | undefined, rows: FormRow[]): FormValues {
  // `Object` makes an empty object of null or undefined, on which `in` would throw. A key that is
  // present wins even when it holds null.
  const given = Object(record) as FormValues
  return Object.fromEntries(rows.map((row) => [row.name, row.name in given ? given[row.name] : (row.default ?? '')]))
}

/**
 * All conditions must hold, compared without conversion; a row without `depends` passes.
 */
export const isShown = (row: FormRow, values: FormValues): boolean =>
  row.type !== 'hidden' && Object.entries(row.depends ?? {}).every(([name, value]) => values[name] === value)

/** What a finished form hands on for a field: a place that nobody has chosen is no value. */
export function finalValue(row: FormRow, value: any): unknown {
  if (row.type === 'address' && !value?.area_id && !value?.address) return null
  if (row.type === 'area' && !value) return null
  return value
}

/**
 * 0 and false count as given.
 */
export const isMissing = (value: unknown): boolean =>
  value === '' || value === null || value === undefined || (Array.isArray(value) && !value.length)

const VIDEO_MARK = '#video'
/**
 * An empty text stays empty, and a marked one is not marked again.
 */
const marked = (video: string) => (!video || video.includes(VIDEO_MARK) ? video : `${video}${VIDEO_MARK}`)

export const markVideo = (value: unknown): unknown =>
  Array.isArray(value) ? value.map(marked) : typeof value === 'string' ? marked(value) : value
