/** One row of a form, as data: pages write them, and the server sends some. */
export interface FormField {
  name: string
  title?: string
  /** a small red note under the label */
  subtitle?: string
  /** "text" unless set: "number", "phone", "password", "bool", "image", "images", "video", "birthday", "area", "address", "signature", "hidden" */
  type?: string
  /** only `false` lets the field stay empty; a true value also draws the mark */
  required?: boolean
  default?: unknown
  placeholder?: string
  /** shows the value as text */
  disable?: unknown
  /** one choice: `value` and `name`; several ("multiselect"): `key` and `name` */
  choices?: { value?: unknown; key?: unknown; name: string }[] | null
  mode?: string
  showType?: string
  /** "large" for a longer text */
  size?: string
  /** most pictures of "images" */
  max?: number
  options?: { infos?: string[]; text?: string }
  compress?: Record<string, unknown>
  circle?: boolean
  /** shown only while each of these fields has exactly this value */
  depends?: Record<string, unknown>
  /** what a form dialog starts with */
  value?: unknown
}

/** Fields in order; an empty entry leaves room before the next one. */
export type FormFields = (FormField | null | false | undefined)[]
