import { CERTIFIED, FAILED, FIRST_PASSED, FIRST_REJECTED, type Certification } from '../../src/types/account/certification.api'
import type { Account } from '../core/accounts'
import { userSlice, type Device } from '../core/devices'
import { Refusal } from '../core/handlers'
import { steerings } from '../core/steer'

/** A user's certification; without an id there is none yet. */
export const certificationOf = userSlice(({ id, phone, person, user }, { origin }): Certification => {
  if (user.realname?.status !== CERTIFIED) return {}
  const picture = `${origin}/pictures/rose-pink.webp`
  return {
    id: 7000 + id,
    status: CERTIFIED,
    initstatus: FIRST_PASSED,
    name: person,
    phone,
    idcard: `53010019900101${String(id).padStart(4, '0')}`,
    worktype_id: 1,
    areanames: '云南省 昆明市 呈贡区',
    address: `斗南花卉市场 2 区 ${id} 号`,
    storename: user.name,
    socialcredit: '92530100MA6K000000',
    storeimages: picture,
    suimages: picture,
    licenceimages: picture,
    idcardimgf: picture,
    idcardimgb: picture,
  }
})

/** The user's record tells the rest of the app how far the certification is. */
export function setReviewState(device: Device, account: Account, state: Certification): void {
  const { id, status, initstatus } = Object.assign(certificationOf(device, account), state)
  account.user.realname = { id, status, initstatus }
}

/** Why the certification backs nothing yet. */
export const pendingOf = ({ status }: Certification): string | undefined =>
  status === CERTIFIED ? undefined : status === FAILED ? '店铺认证未通过，请重新认证' : '店铺认证审核中，通过后即可授权'

/** Decides the review that is due for the signed-in user: passes it, or rejects it for the reason given. */
steerings.reviewStore = (device, reason?: string) => {
  const { status, initstatus, licenceimages } = certificationOf(device, device.account!)
  if (status !== 0 || initstatus === FIRST_REJECTED || !licenceimages) throw new Refusal('no review is due')
  const first = { initstatus: reason ? FIRST_REJECTED : FIRST_PASSED, initresult: reason }
  setReviewState(device, device.account!, initstatus === FIRST_PASSED ? { status: reason ? FAILED : CERTIFIED, result: reason } : first)
}

/** changes fields of the signed-in user's certification */
steerings.certification = (device, fields: Certification) => setReviewState(device, device.account!, fields)
