import type { PageView } from '@/runtime/pages'

/** Where the code of every further page is: a long list, which those do without that many visits begin with. */
export const pageFiles = import.meta.glob<Awaited<ReturnType<PageView>>>([
  '../pages/**/*.vue',
  '!../pages/**/*.parts/**',
  '!../pages/home/home.vue',
  '!../pages/mall/{index,detail}.vue',
])
