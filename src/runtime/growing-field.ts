import type { Directive } from 'vue'

function fit(field: HTMLTextAreaElement): void {
  const { scrollTop } = field
  field.style.height = ''
  // a field that is not drawn has no height to measure
  if (field.scrollHeight) field.style.height = `${field.scrollHeight}px`
  field.scrollTop = scrollTop
}

const growsByItself = () => CSS.supports('field-sizing', 'content')

/** `v-grows`: a text area without a border is as high as its text, between its `min-height` and `max-height`. */
export const vGrows: Directive<HTMLTextAreaElement> = {
  mounted(field) {
    if (growsByItself()) return field.style.setProperty('field-sizing', 'content')
    // the model hears nothing while a word is being composed
    field.addEventListener('input', () => fit(field))
    fit(field)
  },
  updated(field) {
    if (!growsByItself()) fit(field)
  },
}
