import type { PageActions } from '@/services/actions/page-actions'
import { asList } from '@/services/format/list'
import type { ZoneUser, ZoneUserChange, ZoneUsersIndex } from '@/types/zone/office.api'

const APPEND = '追加客服备注'
const EDIT = '编辑客服备注'
const OVERWRITE_WARNING = '编辑客服备注可能会覆盖其他人设置的客服备注信息，添加客服备注建议使用追加客服备注方式，确定要继续编辑吗？'

async function save({ $send }: PageActions, user: ZoneUser, change: ZoneUserChange | null | undefined): Promise<void> {
  if (!change) return
  const reply = await $send('zone/saveZoneUser', { ...change, uid: user.id })
  Object.assign(user, reply?.data)
}

function askNote({ $form }: PageActions, title: string, name: keyof ZoneUserChange, value = '') {
  const placeholder = `请输入要${title.replace('客服备注', '的客服备注')}`
  return $form<ZoneUserChange>({ title, fields: [{ name, title, size: 'large', placeholder }], data: { [name]: value } })
}

/** Adds to the note that the zone's staff keep on a user or, after two warnings, overwrites it. */
export async function editNote(actions: PageActions, user: ZoneUser): Promise<void> {
  if (!user.servicenote) return save(actions, user, await askNote(actions, EDIT, 'addservicenote'))
  const choice = [APPEND, EDIT][await actions.$choiceAction([APPEND, EDIT])]
  if (choice === APPEND) return save(actions, user, await askNote(actions, APPEND, 'addservicenote'))
  if (!choice || !(await actions.$query(OVERWRITE_WARNING))) return
  const change = await askNote(actions, EDIT, 'servicenote', user.servicenote)
  if (change && (await actions.$query('确定要保存并覆盖用户编辑信息吗？'))) await save(actions, user, change)
}

export async function editWork(actions: PageActions, user: ZoneUser, { userworks }: ZoneUsersIndex): Promise<void> {
  const choices = asList(userworks).flatMap(({ id, value }) => (Number(id) ? [{ value: id, name: value }] : []))
  const fields = [{ name: 'work', title: '经营方式', showType: 'radio', choices }]
  await save(actions, user, await actions.$form<ZoneUserChange>({ title: '设置经营方式', fields, data: { work: user.work ?? '' } }))
}
