/*
 * Turns a variety's comma-separated ids into words by means of the reference maps, and returns
 * just the fields it could fill.
 */
import { $firstImage } from '@/services/config/image'
import type { DataDic } from '@/types/app/reference'
import type { CatalogueProduct } from '@/types/sourcing/demand'

const TYPES = { colors: 'color', lengths: 'length', levels: 'level', norms: 'norm' } as const

/** What a variety's lists of ids say in words, and its first picture. */
export function attributeTexts(variety: CatalogueProduct, datadic: DataDic | undefined): Partial<CatalogueProduct> {
  const texts: Partial<CatalogueProduct> = variety.images ? { image: $firstImage(variety.images) } : {}
  for (const field of Object.keys(TYPES) as (keyof typeof TYPES)[]) {
    const map = datadic?.[`${TYPES[field]}_map`]
    if (!map || !variety[field]) continue
    const ids = String(variety[field]).split(',')
    // With colors "3,8" both ids are looked up in color_map and joined into colors_text; an id
    // without an entry leaves no gap.
    texts[`${field}_text`] = ids.flatMap((id) => map[Number(id)]?.value ?? []).join(', ')
  }
  return texts
}
