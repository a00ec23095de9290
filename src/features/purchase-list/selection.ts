/*
 * Works out what is ticked as lists of ids, per supplier and for the platform. The functions leave
 * their arguments alone and return a new Selection, which the caller puts in place of the old one.
 * Groups are matched by supplier id and not by object, so ticks survive a reload that brings new
 * group objects. Functions that take ids away also remove groups left empty, and isEmpty relies on
 * this because it counts groups without looking inside.
 */
import type { CartGroup, CartLine, PlatformProrder } from '@/types/purchase-list/cart'

/** What can be ticked. */
export interface Goods {
  groups: CartGroup[]
  platform: PlatformProrder[]
}

interface ChosenGroup {
  /** the supplier */
  id: number
  lines: number[]
  prorders: number[]
}

/** What is ticked: ids, in the order in which they were. A group without anything is none. */
export interface Selection {
  groups: ChosenGroup[]
  platform: number[]
}

export type EntryKind = 'lines' | 'prorders'

export const nothing = (): Selection => ({ groups: [], platform: [] })

export const isEmpty = ({ groups, platform }: Selection): boolean => !groups.length && !platform.length

const ids = (entries: { id: number }[]) => entries.map(({ id }) => id)

export const isTrading = (group: CartGroup): boolean => !!group.supplier.supliertrade

/**
 * A stock that is no number becomes NaN, which is not above 0, so such a line counts as
 * unsellable.
 */
export const isSellable = ({ product }: CartLine, group: CartGroup): boolean =>
  !!product.is_saling && Number(product.stock) > 0 && isTrading(group)

export const chosenOf = (selection: Selection, group: CartGroup): ChosenGroup | undefined =>
  selection.groups.find(({ id }) => id === group.supplier.id)

const whole = (group: CartGroup): ChosenGroup => ({ id: group.supplier.id, lines: ids(group.items), prorders: ids(group.prorders) })

export const everything = ({ groups, platform }: Goods): Selection => ({
  groups: groups.map(whole).filter(holdsSome),
  platform: ids(platform),
})

const holdsSome = ({ lines, prorders }: ChosenGroup) => lines.length + prorders.length > 0

/** Leaves out the lines that cannot be bought, and suppliers of whom no line stays. */
export function withoutUnsellable(selection: Selection, { groups }: Goods): Selection {
  const kept = selection.groups.map((chosen) => {
    const group = groups.find(({ supplier }) => supplier.id === chosen.id)
    const lines = group ? chosen.lines.filter((id) => group.items.some((line) => line.id === id && isSellable(line, group))) : []
    return { ...chosen, lines }
  })
  // Looks at lines alone, unlike holdsSome: a group with no lines and prorders [4] is left out
  // here. The platform's ids pass through unchecked.
  return { ...selection, groups: kept.filter(({ lines }) => lines.length) }
}

/** Leaves out what the lists no longer hold. */
export function stillListed(selection: Selection, goods: Goods): Selection {
  const kept = selection.groups.map((chosen) => {
    const group = goods.groups.find(({ supplier }) => supplier.id === chosen.id)
    // A supplier who is gone gives undefined, which the default turns into an empty list, so none
    // of its ids stay.
    const among =
      (entries: { id: number }[] = []) =>
      (id: number) =>
        entries.some((entry) => entry.id === id)
    return { ...chosen, lines: chosen.lines.filter(among(group?.items)), prorders: chosen.prorders.filter(among(group?.prorders)) }
  })
  return { groups: kept.filter(holdsSome), platform: selection.platform.filter((id) => goods.platform.some((row) => row.id === id)) }
}

/**
 * An id that is ticked again goes to the end: from [1, 2, 3], toggling 2 twice gives [1, 3] and
 * then [1, 3, 2].
 */
export const toggled = (list: number[], id: number): number[] => (list.includes(id) ? list.filter((each) => each !== id) : [...list, id])

export function toggleGroup(selection: Selection, group: CartGroup): Selection {
  const others = selection.groups.filter(({ id }) => id !== group.supplier.id)
  // A shorter list means that the supplier was ticked, if only in part, and is now unticked.
  // Otherwise it comes last with all its entries, sold-out lines included; the caller has to
  // filter those.
  return { ...selection, groups: others.length < selection.groups.length ? others : [...others, whole(group)].filter(holdsSome) }
}

export function toggleEntry(selection: Selection, group: CartGroup, kind: EntryKind, id: number): Selection {
  const chosen = chosenOf(selection, group)
  // The computed key has to come last, so that it replaces the empty list of its kind.
  if (!chosen) return { ...selection, groups: [...selection.groups, { id: group.supplier.id, lines: [], prorders: [], [kind]: [id] }] }
  const groups = selection.groups.map((each) => (each === chosen ? { ...each, [kind]: toggled(each[kind], id) } : each))
  return { ...selection, groups: groups.filter(holdsSome) }
}

/** A line that was changed comes last among those of its supplier, who has to be in the selection already. */
export const withChanged = (selection: Selection, group: CartGroup, id: number): Selection => ({
  ...selection,
  groups: selection.groups.map((each) =>
    each.id === group.supplier.id ? { ...each, lines: [...each.lines.filter((line) => line !== id), id] } : each,
  ),
})

/** Whether all of another selection is in this one. */
export const covers = (selection: Selection, other: Selection): boolean =>
  other.platform.every((id) => selection.platform.includes(id)) &&
  other.groups.every((wanted) => {
    // Order does not matter, and extra ids do no harm: lines [3, 1, 2] cover [1, 2]. A wanted
    // supplier who is missing fails at once.
    const chosen = selection.groups.find(({ id }) => id === wanted.id)
    return !!chosen && wanted.lines.every((id) => chosen.lines.includes(id)) && wanted.prorders.every((id) => chosen.prorders.includes(id))
  })
