import type { PageView } from '@/runtime/pages'

/** Where the code of each page is. A long list, which the entry page does without: its code comes with the start of the app. */
export const pageFiles = import.meta.glob<Awaited<ReturnType<PageView>>>([
  '../pages/**/*.vue',
  '!../pages/**/*.parts/**',
  '!../pages/home/home.vue',
])
