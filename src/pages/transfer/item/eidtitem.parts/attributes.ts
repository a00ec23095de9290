/*
 * Turns the attribute ids of a variety and the words of the dictionary into what the line form
 * needs: a record of chosen ids, presets, and groups of choices. Ids may come as a list or as
 * joined text, and both pass through `idsIn` first. `NAMES` fixes which attributes exist and in
 * what order their groups stand.
 */
import { colorObj } from '@/features/classify/color-table'
import { swatchRule } from '@/features/classify/swatch'
import { asList } from '@/services/format/list'
import type { DataDic, DicEntry } from '@/types/app/reference'
import type { AttributeName } from '@/types/product/product'
import type { AttributeRecord, CatalogueProduct } from '@/types/sourcing/demand'

const TITLES: Record<AttributeName, string> = {
  color: '颜色',
  level: '等级',
  norm: '规格',
  length: '长度',
  maturity: '成熟度',
  flaw: '瑕疵',
  feature: '优点',
}
const NAMES = Object.keys(TITLES) as AttributeName[]

/** The ids that each attribute may have, as a list or joined by ",". */
export type AllowedIds = Partial<Record<AttributeName, number[] | string>>

/**
 * The two whites come after the spread, so they replace entries of the same name in the table.
 */
export const getBgColor = swatchRule({ ...colorObj, 白色: 'whitesmoke', 乳白色: '#d3d7d4' }, { edged: false })

/**
 * A list becomes text first, so [2, 9] and "2,9" both give [2, 9]; undefined and empty text give
 * [].
 */
const idsIn = (ids: number[] | string | undefined): number[] => (String(ids ?? '').match(/\d+/g) ?? []).map(Number)

/** The record of a flower whose attributes are given as words of the dictionary. */
export const attributeRecord = (given?: Partial<Record<AttributeName, DicEntry | null>> | null) =>
  Object.fromEntries(NAMES.map((name) => [`${name}_id`, given?.[name]?.id ?? 0])) as AttributeRecord

export const allowedBy = ({ colors, lengths, levels, maturities, norms }: CatalogueProduct) => ({
  color: idsIn(colors),
  length: idsIn(lengths),
  level: idsIn(levels),
  maturity: idsIn(maturities),
  norm: idsIn(norms),
})

/** What a variety leaves no choice about. */
export const presetsOf = (variety: CatalogueProduct): Partial<AttributeRecord> =>
  Object.fromEntries(Object.entries(allowedBy(variety)).flatMap(([name, ids]) => (ids.length === 1 ? [[`${name}_id`, ids[0]]] : [])))

/**
 * An empty `shown` means no restriction, and its order has no effect on the order of the groups.
 */
export function attributeGroups(datadic: DataDic, attrs: AllowedIds, shown: AttributeName[]) {
  return NAMES.filter((name) => !shown.length || shown.includes(name)).map((name) => {
    // An attribute with an empty list of allowed ids passes and gives a group without choices; one
    // that is neither restricted nor in the dictionary throws.
    if (attrs[name] === undefined && !datadic[name]) throw new Error(`Not datadic of: ${name}`)
    const entries = asList<DicEntry>(
      attrs[name] === undefined ? datadic[name] : idsIn(attrs[name]).map((id) => datadic[`${name}_map`]?.[id]),
    )
    return { key: `${name}_id` as const, title: TITLES[name], choices: entries.map(({ id, value }) => ({ t: value, v: id })) }
  })
}
