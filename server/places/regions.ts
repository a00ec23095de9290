import { areaList } from '@vant/area-data'
import type { Area } from '../../src/types/app/reference'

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
