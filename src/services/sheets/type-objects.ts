/*
 * Turns a pick of products into objects a zone's rule can name. The picked ids and the chosen
 * model go to the server, and each object that returns gets a display text.
 */
import type { Actor } from '@/runtime/pages'
import { $send } from '@/services/api/send'
import { $choiceAction } from '@/services/dialogs/dialogs'
import { asList } from '@/services/format/list'
import { $selectData } from '@/services/navigation/select'
import type { ModelName } from '@/types/app/share'
import type { ApiData } from '@/types/contract'
import type { TypeObject } from '@/types/zone/zone.api'

/**
 * The position matters: the choice dialog is given the titles in this order, and its answer is
 * used as an index here.
 */
const kinds: [title: string, model: ModelName][] = [
  ['分类', 'Classify'],
  ['商品库', 'PProduct'],
  ['商品', 'Product'],
]

type Found = ApiData<'zone/getTypeObjsByPids'>
/** `text` is how a rule shows the object */
type Labelled = Omit<Found, 'objs'> & { objs: (TypeObject & { text: string })[] }

/** Lets the user pick products, and gives what a zone's rule can be about: these, or their categories. */
export async function $getTypeObjs(by: Actor): Promise<Labelled | null> {
  const products = await $selectData<{ id: number }[]>(by, '/pages/mall/purchaseList?selectType=select')
  if (!products?.length) return null
  const kind =
    kinds[
      await $choiceAction(
        by,
        kinds.map(([title]) => title),
      )
    ]
  // An index outside the list finds no row, and the server is not asked.
  if (!kind) return null
  const reply = await $send(by, 'zone/getTypeObjsByPids', { model: kind[1], pids: products.map((product) => product.id) })
  const data = reply?.data
  // A reply without objects is passed on unlabelled, or becomes null when it holds no data.
  if (!data?.objs) return (data as Labelled | undefined) ?? null
  return { ...data, objs: asList(data.objs).map((object) => ({ ...object, text: labelOf(object, data.type) })) }
}

/**
 * With the title 商品 and the model Product, name A and code 7 give `商品:A(7)`; other models leave
 * out the code.
 */
function labelOf({ name, code }: TypeObject, type: Found['type']): string {
  if (type?.model === 'None') return '默认规则'
  return `${type?.title}:${name}${type?.model === 'Product' ? `(${code})` : ''}`
}
