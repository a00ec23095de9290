import type { PageView } from '@/runtime/pages'

/** The code of the pages that many visits begin with. That of the home page comes with the start of the app. */
export const pageFiles = import.meta.glob<Awaited<ReturnType<PageView>>>(['../pages/mall/index.vue', '../pages/mall/detail.vue'])
