import { computed, shallowRef } from 'vue'
import { $lazyApi } from '@/services/api/lazy'
import { asList } from '@/services/format/list'
import type { InfoTag } from '@/types/social/post'

const TAB_NAMES: Record<string, string> = { videogoods: '秀花', flowerart: '花艺' }

/** The kinds of posts, and the two of them that have a tab. */
export function useInfoTags() {
  const tags = shallowRef<InfoTag[]>([])
  const tabTags = computed(() => tags.value.filter(({ key }) => key in TAB_NAMES).map((tag) => ({ ...tag, name: TAB_NAMES[tag.key]! })))
  const loadTags = async () => void (tags.value = asList<InfoTag>(await $lazyApi('social/getInfoTags')))
  return { tags, tabTags, loadTags }
}
