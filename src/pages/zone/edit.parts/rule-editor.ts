/*
 * Loads a rule into a reactive form, or starts a blank one, and lets the page save, copy or delete
 * it. The snapshot is the form as JSON when last loaded or saved; leave compares with it to decide
 * whether to ask first. A successful save or deletion goes back a page.
 */
import { reactive, ref } from 'vue'
import { onLoad, usePage } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { $msg, $toast } from '@/services/dialogs/dialogs'
import { $deepCopy } from '@/services/format/value'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import { FREE_SHIPPING } from '@/types/zone/office.api'
import { RULE_STATUS, type RuleForm } from '@/types/zone/rule.api'

/** The rule that the page's query names, or a new one, and what can be done with it. */
export function useRuleEditor() {
  const { $back, $choiceAction, $query, $send } = usePageActions()
  const page = usePage()
  const form = reactive<RuleForm>({
    id: '' as const,
    name: '',
    uphone: '',
    crate: '',
    areas: '',
    transfree: false,
    enable: false,
    minweight: 0,
    shortfee: 0,
    data: { arearule: { items: [] }, transrule: { items: [] } },
  })
  const isReady = ref(!page.options.id)
  let snapshot = JSON.stringify(form)

  onLoad(async ({ id }) => {
    if (!id) return
    page.title = '编辑规则'
    const rule = (await $send('zone/getZoneRule', { zrid: id }))?.data
    if (!rule) return $back()
    const [transfree, enable] = [Number(rule.bigtype) === FREE_SHIPPING, Number(rule.status) !== RULE_STATUS.off]
    // The two switches come after the rule so that they win over its fields of the same name.
    // Fields the rule lacks keep the form's defaults, but missing data becomes an empty object.
    Object.assign(form, rule, { data: rule.data ?? {}, transfree, enable })
    page.title = `编辑 ${rule.name ?? ''}`
    // Taken after the assignment, or leave would ask about changes the user never made.
    snapshot = JSON.stringify(form)
    isReady.value = true
  })

  async function save(asNew: boolean) {
    if (!(await $query(asNew ? '另存之后将创建新的规则，确定要提交吗？' : '确定要提交吗？'))) return
    const sent = $deepCopy(form)
    // Only the copy loses its id; the form keeps it should saving fail.
    if (asNew) delete sent.id
    const saved = (await $send('zone/saveZoneRule', sent))?.data
    if (!saved) return
    snapshot = JSON.stringify(form)
    await (saved.tips ? $msg(saved.tips) : $toast('保存成功'))
    $back()
  }

  async function remove(): Promise<void> {
    if (!(await $query('删除改规则之后将无法再次启用，确定要删除吗？'))) return
    const reply = await $send('zone/deleteZoneRule', { zrid: form.id! })
    if (reply?.data) $back()
  }

  const offerMore = oneAtATime(async () => {
    const choice = await $choiceAction(['另存为新规则', '删除当前规则'], '#000')
    if (choice === 0) await save(true)
    else if (choice === 1) await remove()
  })

  async function leave(): Promise<void> {
    if (JSON.stringify(form) === snapshot || (await $query('你已经修改了内容，确定不保存就返回吗？'))) $back()
  }

  return { form, isReady, submit: () => save(false), offerMore, leave }
}
