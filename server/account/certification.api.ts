/*
 * Serves a user's shop certification: showing it, saving it in two steps, and reading a licence
 * picture. A save that carries a name stores the personal particulars; one without a name brings
 * the shop's proofs and starts the review anew. Both steps change the one record that
 * certificationOf returns, and view turns it into what the client gets, with the work choices and
 * status texts added on the way out.
 */
import { CERTIFIED, FIRST_PASSED, type Certification, type Particulars } from '../../src/types/account/certification.api'
import type { ReceivingAddress } from '../../src/types/places/address'
import { Refusal, handle, signedIn } from '../core/handlers'
import { addressesOf, makeDefault, ORDINARY_ADDRESS, placeFields } from '../places/addresses'
import { dictionary } from '../product/catalogue/dictionary'
import { certificationOf, pendingOf, setReviewState } from './certifications'

const STATUS: Record<number, string> = { 0: '审核中', 10: '认证通过', [-1]: '认证失败' }
const FIRST_STATUS: Record<number, string> = { 0: '待审核', 1: '初审通过', [-2]: '初审拒绝' }

function view(record: Certification): Certification {
  const choosework = dictionary(['userwork']).userwork!
  // Without an id nothing has been filled in yet, so only the choices go out, the first of them
  // preset.
  if (!record.id) return { choosework, defaultwork: choosework[0]!.id }
  return {
    ...record,
    choosework,
    worktype: choosework.find(({ id }) => id === record.worktype_id) ?? choosework[0],
    status_text: STATUS[record.status!],
    initstatus_text: FIRST_STATUS[record.initstatus!],
    _tips: pendingOf(record),
  }
}

function keepAddress(book: ReceivingAddress[], userId: number, { name = '', phone = '', area_id, address = '' }: Particulars): void {
  // Starting from userId * 1000 gives an empty book a lower bound: user 7 gets 7001 first, and
  // 7002 once 7001 is in the book.
  const id = Math.max(userId * 1000, ...book.map((each) => each.id)) + 1
  book.push({
    id,
    receiver: name,
    telphone: phone,
    address,
    ...placeFields(area_id, address),
    type: ORDINARY_ADDRESS,
    user: { id: userId },
  })
  // Tested after the push, so a length of 1 means the book was empty and needs its default.
  if (book.length === 1) makeDefault(book, book[0]!)
}

handle({
  'user/getRealNameInfo': (_request, context) => view(certificationOf(context.device, signedIn(context))),
  'user/saveRealNameInfo': (request, context) => {
    const account = signedIn(context)
    const { device } = context
    const record = certificationOf(device, account)
    const { name, phone = '', idcard = '', areanames, address = '', worktype_id, idcardimgf, idcardimgb } = request

    // Once certified, the one change allowed is adding identity card pictures where one is
    // lacking, both at once. The status stays as it is.
    if (record.status === CERTIFIED) {
      if (record.idcardimgf && record.idcardimgb) throw new Refusal('店铺已认证，资料不能修改')
      if (!idcardimgf || !idcardimgb) throw new Refusal('请上传身份证照片')
      return view(Object.assign(record, { idcardimgf, idcardimgb }))
    }
    // Until the first review passes the particulars may still change; between that and the final
    // decision they are frozen.
    if (record.status === 0 && record.initstatus === FIRST_PASSED) throw new Refusal('复审处理中，资料不能修改')

    if (name) {
      if (!/^1\d{10}$/.test(phone)) throw new Refusal('联系方式不正确')
      if (!/^\d{17}[\dX]$/i.test(idcard)) throw new Refusal('身份证号不正确')
      const { area_id, longitude, latitude } = request
      // Compared before the assign below overwrites the old values. Without an area_id nothing
      // counts as moved, even if the address text differs.
      const hasMoved = !!area_id && (area_id !== record.area_id || address !== record.address)
      if (request.addaddress && hasMoved) keepAddress(addressesOf(device, account), account.id, request)
      // Object.assign skips a missing area_id, so the stored area and coordinates survive.
      Object.assign(record, { name, phone, idcard, areanames, address, worktype_id }, area_id && { area_id, longitude, latitude })
      if (!record.id) Object.assign(record, { id: 7000 + account.id, status: 0, initstatus: 0 })
      return view(record)
    }

    if (!record.id) throw new Refusal('请先填写资料')
    const { storeimages, suimages, licenceimages, storename, socialcredit } = request
    const proofs = { storeimages, suimages, licenceimages, idcardimgf, idcardimgb, storename, socialcredit }
    if (!Object.values(proofs).every(Boolean)) throw new Refusal('请上传全部照片')
    // A new round starts at zero and clears the reasons of an earlier rejection. setReviewState
    // changes the same object as record, so the view below shows the new state.
    setReviewState(device, account, { ...proofs, status: 0, initstatus: 0, initresult: '', result: '' })
    return view(record)
  },
  // nothing is read here: every licence is that of the user's shop
  'user/recognizeBusinessLicense': (_request, context) => {
    const { id, user } = signedIn(context)
    return { data: { name: `昆明市呈贡区${user.name}鲜花店`, reg_num: `92530100MA6K${String(id).padStart(6, '0')}` } }
  },
})
