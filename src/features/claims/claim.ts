import { computed } from 'vue'
import { usePage } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { asList } from '@/services/format/list'
import { $Loader } from '@/services/loaders'
import { $monitor } from '@/services/monitor'
import type { AftersalesForm } from '@/types/claims/claim.api'

export const reportClaim = (content: string, forms: unknown): void =>
  void $monitor({ event: 'AftersalesEvent', content, forms: JSON.stringify(forms) })

interface Settings {
  /** what the load asks with when the link names no type */
  defaultType?: number
  /** saving and withdrawing go on without the busy overlay */
  busy?: false
  onLoaded?: (form: AftersalesForm) => void
}

/** The claim that a page's link names, with its problem types, and what a form can do with it. */
export function useClaim({ defaultType, busy, onLoaded }: Settings) {
  const { $back, $query, $send } = usePageActions()
  const page = usePage()
  const { id: oid, itemid, aftersalestype } = page.options

  const dictionary = $Loader({ apiname: 'pre/getDataDicSet', param: { types: 'aftersalereason' }, showLoadding: false })
  const reasons = computed(() =>
    asList(dictionary.data?.aftersalereason).flatMap(({ id, key, value }) => (key === 'bg' ? [] : [{ key: String(id), name: value }])),
  )
  const claim = $Loader({
    apiname: 'user/getOrderAftersales',
    param: { oid, itemid, aftersalestype: aftersalestype ?? defaultType },
    showLoadding: false,
    // it fills a form
    stays: true,
    loaded(reply) {
      if (reply?.data?.item) page.title = `申请${reply.data.item.name}售后`
      if (reply?.data) onLoaded?.(reply.data)
    },
  })
  const error = computed(() => claim.error)
  /** the claim can be read and withdrawn without its problem types */
  const lacksReasons = computed(() => !!dictionary.error)
  const load = () => [dictionary, claim].forEach((loader) => loader.data || loader.load())
  load()

  const line = () => ({ subid: claim.data!.id, itemid: claim.data!.item?.id ?? Number(itemid) })

  async function save(datajson: object): Promise<void> {
    const request = { datajson, tag: 'aftersales' as const, ...line(), aftersalestype: aftersalestype || 1 }
    if (!(await $send('user/saveApply', request, { busy }))?.data) return
    reportClaim('提交售后成功', request)
    if (await $query('您的售后信息已提交，我们将在48小时（过节备货期间72小时）内为您处理完毕，给您带来不便敬请谅解。', '温馨提示')) $back()
  }

  async function withdraw(): Promise<void> {
    void $monitor({ content: '撤销申请' })
    if ((await $send('user/cancelAftersales', line(), { busy }))?.data) $back()
  }

  return { claim, reasons, lacksReasons, error, load, save, withdraw }
}
