/*
 * Turns the buyer's choices in the hall into one request object. The choices are refs and param is
 * computed from them, so changing a ref gives a new request without further calls. Link options
 * seed some of the refs once, while whid, flag and recid are read from the options directly. The
 * zone comes from storage and is not watched: takeZone has to be called after the stored zone
 * changes, or the request keeps the old one.
 */
import { computed, ref, shallowRef } from 'vue'
import type { GradeGroup } from '@/features/hall/grades'
import { storedZone } from '@/services/api/request'
import { asList } from '@/services/format/list'
import { useUserStore } from '@/store/user'
import type { FilterRecord } from '@/types/kit/filter'
import { gradeKeys } from './grade-facts'

/** What links to the hall may ask for. */
export type HallOptions = Partial<
  Record<'whid' | 'classifyid' | 'keyword' | 'colorid' | 'brandid' | 'ppid' | 'ppgroupid' | 'flag' | 'recid', string>
>

/** A norm that the user let go: none is chosen for him again. */
export const NO_NORM = 'placeholder'

const listOf = (flags: unknown) =>
  String(flags ?? '')
    .split(',')
    .filter(Boolean)

/**
 * An empty hsups array is truthy and so is kept as a key, while empty strings from the link leave
 * theirs out.
 */
function openingFilter(options: HallOptions, hsups: number[] | undefined): FilterRecord {
  const { colorid, brandid, ppid, ppgroupid } = options
  return {
    ...(colorid && { attribute__color_id__in: colorid }),
    ...(brandid && { pproduct__brand_id__in: brandid }),
    ...(ppid && { pproduct__id__in: ppid }),
    ...(hsups && { hsups }),
    ...(ppgroupid && { pproduct__group_id__in: ppgroupid }),
  }
}

/** All that the buyer has chosen, and the request that follows from it. */
export function useHallQuery(options: HallOptions) {
  const store = useUserStore()
  const zone = shallowRef(storedZone())
  const keyword = ref(options.keyword ?? '')
  const selectedcid = ref(options.classifyid ?? '')
  const level = shallowRef<GradeGroup>()
  const orderby = ref('')
  const pquality = ref(false)
  const havevideo = ref(false)
  const hours = ref(false)
  const selectedCnormId = ref<number | string>('')
  const filter = shallowRef(openingFilter(options, zone.value.hsups))
  const { flag = '', recid = '' } = options

  const lockwhid = computed(() => (store.user.id && store.user.lockwhid?.id ? String(store.user.lockwhid.id) : ''))
  const selectedWHId = computed(() => options.whid || lockwhid.value)
  const listOfUser = (name: string) => (store.user.id ? asList(store.user[name] as unknown[]) : [])

  /** Goods within the hour keep to the promotions of the panel and of the link. */
  const hourKeys = computed(() => {
    // With 'a,b' in the filter and 'b,c' in the link this gives 'a,b,c'. The merge is needed
    // because this flag replaces both earlier ones in param.
    const flags = [...new Set([...listOf(filter.value.flag), ...listOf(flag)])].join(',')
    return hours.value ? { pall: false, hours: true, ...(flags && { flag: flags }) } : {}
  })

  // The order of the keys matters, since later ones win: the filter may replace the link's flag
  // and the zone's hsups, and hourKeys comes last to replace what the filter says.
  const param = computed(() => {
    const uwhids = listOfUser('whids') as number[]
    const excluded = listOfUser('userexcludesuplierpproduct')
    return {
      keyword: keyword.value,
      whid: selectedWHId.value,
      orderby: orderby.value,
      flag,
      uwhids: uwhids.length ? uwhids : ('' as const),
      recid,
      ...(selectedcid.value && { q__classify_id__in: selectedcid.value }),
      ...gradeKeys(level.value),
      ...(excluded.length && { userexcludesuplierpproduct: excluded }),
      ...(zone.value.hsups && { hsups: zone.value.hsups }),
      ...(pquality.value && { pquality: true }),
      ...(havevideo.value && { havevideo: true }),
      ...(selectedCnormId.value && selectedCnormId.value !== NO_NORM && { attribute__norm_id__in: selectedCnormId.value }),
      ...filter.value,
      ...hourKeys.value,
    }
  })

  /** The user buys in another zone now, where others deliver by the hour. */
  function takeZone(): void {
    zone.value = storedZone()
    if (!zone.value.hsups?.length) hours.value = false
    // The filter carries its own copy of hsups, which is spread after the zone's in param, so the
    // old zone's list would win if it stayed.
    if (filter.value.hsups) filter.value = { ...filter.value, hsups: zone.value.hsups }
  }

  return {
    keyword,
    selectedcid,
    level,
    orderby,
    pquality,
    havevideo,
    hours,
    selectedCnormId,
    filter,
    lockwhid,
    selectedWHId,
    zone,
    param,
    takeZone,
  }
}
