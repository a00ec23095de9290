import type { User } from '@/types/account/user'
import type { DicEntry } from '@/types/app/reference'
import type { ApiRequest } from '@/types/contract'
import type { FormField } from '@/types/kit/form-field'
import type { LocationValue } from '@/types/places/place'

const GENDERS = [
  { value: 1, name: '男' },
  { value: 2, name: '女' },
]

/** What cannot be typed is not asked for either. */
export const fieldsOf = (works: DicEntry[]): FormField[] => [
  { title: '会员号', name: 'code', disable: true, required: false },
  { title: '手机号码', name: 'phone', disable: true, required: false },
  { title: '昵称', name: 'name' },
  ...(works.length ? [{ title: '经营方式', name: 'work', choices: works.map(({ id, value }) => ({ value: id, name: value })) }] : []),
  { title: '生日', name: 'birthday', type: 'birthday' },
  { title: '性别', name: 'gender', choices: GENDERS },
]

export const formOf = ({ name, phone, gender, work, code, birthday }: User) => ({
  name,
  phone,
  code,
  gender: gender || '',
  work: work || '',
  birthday: (birthday as { date?: string } | null | undefined)?.date ?? '',
})

/** What the user neither has nor has chosen is left out, so that the server keeps what it knows. */
export function requestOf(user: User, filled: object, icon: string | null, place: LocationValue): ApiRequest<'user/saveUserInfo'> {
  // the form forgets a value while its field is not there yet
  const all = {
    ...filled,
    work: (filled as { work?: unknown }).work || user.work,
    principal: user.principal,
    signature: user.signature,
    icon,
  }
  const { latitude, longitude } = place
  const where = { area_id: place.area_id || user.area?.id, address: place.address || user.address, latitude, longitude }
  return Object.fromEntries(Object.entries({ ...all, ...where }).filter(([, value]) => value))
}
