import { areaList } from '@vant/area-data'
import type { Area } from '../../src/types/app/reference'
import type { AreaGroup } from '../../src/types/places/place'

const { province_list, city_list, county_list } = areaList

const below = (list: Record<string, string>, digits: number, parent: string) =>
  Object.entries(list).filter(([code]) => code.startsWith(parent.slice(0, digits)))

/** The whole country as a tree of provinces, cities and districts. */
export const regions: Area[] = Object.entries(province_list).map(([province, name]) => ({
  id: Number(province),
  name,
  sub: below(city_list, 2, province).map(([city, cityName]) => ({
    id: Number(city),
    name: cityName,
    sub: below(county_list, 4, city).map(([county, countyName]) => ({ id: Number(county), name: countyName })),
  })),
}))

const { compare } = new Intl.Collator('zh-Hans-u-co-pinyin')
/** the first character that is spoken with each letter */
const INITIALS = [...'A阿B丷C嚓D咑E妸F发G旮H哈J丌K咔L垃M呣N拏O喔P妑Q七R呥S仨T他W穵X夕Y丫Z帀'.matchAll(/(\w)(.)/g)]
/** names whose first character is spoken otherwise than it mostly is */
const spoken = (name: string) => name.replace(/^重/, '崇').replace(/^长/, '常').replace(/^厦/, '夏')

export function byInitial(areas: Area[]): AreaGroup[] {
  const groups = new Map<string, AreaGroup['areas']>()
  for (const { id, name } of [...areas].sort((a, b) => compare(spoken(a.name), spoken(b.name)))) {
    const letter = INITIALS.filter(([, , first]) => compare(first!, spoken(name)) <= 0).at(-1)?.[1] ?? 'A'
    groups.set(letter, [...(groups.get(letter) ?? []), { id, name }])
  }
  return [...groups].map(([group, own]) => ({ group, areas: own }))
}
