import { takeLaunchOption } from '@/runtime/launch-options'
import { topPage, type Page } from '@/runtime/pages'
import { setStorage } from '@/runtime/storage'

let firstPage: Page

/** Before the first page is set up: it may look for the page to return to, or give way to another one. */
export function noteLaunchLink(): void {
  firstPage = topPage.value!
  const back = takeLaunchOption(firstPage, '_back')
  if (back) setStorage('_back', back)
}

/** The user who handed out the link that started the app; told once. */
export const takeReferrer = (): string => takeLaunchOption(firstPage, '_ruid')
