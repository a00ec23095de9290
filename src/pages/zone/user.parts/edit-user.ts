/*
 * Opens the dialogs that change a user's note or way of working and writes the saved result back
 * into the loaded list. Both use the submit handler that saving builds. A note is sent as
 * addservicenote to append and as servicenote to overwrite.
 */
import type { PageActions } from '@/services/actions/page-actions'
import { asList } from '@/services/format/list'
import type { Pager } from '@/services/loaders'
import type { ZoneUser, ZoneUserChange, ZoneUsersIndex } from '@/types/zone/office.api'

type Users = Pager<'zone/getZoneUsers'>

const APPEND = '追加客服备注'
const EDIT = '编辑客服备注'
const OVERWRITE_WARNING = '编辑客服备注可能会覆盖其他人设置的客服备注信息，添加客服备注建议使用追加客服备注方式，确定要继续编辑吗？'

/** Tells whether it was saved. The list may have been loaded anew since the dialog was opened. */
const saving =
  ({ $send }: PageActions, users: Users, { id: uid }: ZoneUser) =>
  async (change: ZoneUserChange): Promise<boolean> => {
    const reply = await $send('zone/saveZoneUser', { ...change, uid })
    // The user is looked up when the reply arrives; if the list no longer holds them, the result
    // goes into a throwaway object.
    Object.assign(users.items.find(({ id }) => id === uid) ?? {}, reply?.data)
    return !!reply
  }

function askNote({ $form }: PageActions, title: string, data: ZoneUserChange, submit: (change: ZoneUserChange) => Promise<unknown>) {
  // The data holds one key, which names the form's only field.
  const [name] = Object.keys(data)
  const placeholder = `请输入要${title.replace('客服备注', '的客服备注')}`
  return $form<ZoneUserChange>({ title, fields: [{ name, title, size: 'large', placeholder }], data, submit })
}

/** Adds to the note that the zone's staff keep on a user or, after two warnings, overwrites it. */
export async function editNote(actions: PageActions, users: Users, user: ZoneUser): Promise<void> {
  const save = saving(actions, users, user)
  const append = (title: string) => void askNote(actions, title, { addservicenote: '' }, save)
  // With no note there is nothing to overwrite, so the edit title is shown but the text is sent as
  // an addition.
  if (!user.servicenote) return append(EDIT)
  const choice = [APPEND, EDIT][await actions.$choiceAction([APPEND, EDIT])]
  if (choice === APPEND) return append(APPEND)
  if (!choice || !(await actions.$query(OVERWRITE_WARNING))) return
  const overwrite = async (change: ZoneUserChange) => (await actions.$query('确定要保存并覆盖用户编辑信息吗？')) && save(change)
  await askNote(actions, EDIT, { servicenote: user.servicenote }, overwrite)
}

export async function editWork(actions: PageActions, users: Users, user: ZoneUser, { userworks }: ZoneUsersIndex): Promise<void> {
  // Entries whose id is 0 or not a number are not offered.
  const choices = asList(userworks).flatMap(({ id, value }) => (Number(id) ? [{ value: id, name: value }] : []))
  const fields = [{ name: 'work', title: '经营方式', showType: 'radio', choices }]
  await actions.$form<ZoneUserChange>({
    title: '设置经营方式',
    fields,
    data: { work: user.work ?? '' },
    submit: saving(actions, users, user),
  })
}
