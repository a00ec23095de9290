/*
 * Shows a consent form for a partner's tag and checks what the user submits against it. The form
 * is built afresh on submission, so the state of the certification at that moment counts, not the
 * one shown earlier. An accepted form yields a random code.
 */
import { randomUUID } from 'node:crypto'
import type { ConsentForm } from '../../src/types/account/consent.api'
import { Refusal, handle, signedIn, type Context } from '../core/handlers'
import { certificationOf, pendingOf } from './certifications'

/** Every partner here asks for the same. */
function formOf(tag: string, context: Context): ConsentForm {
  if (!tag) throw new Refusal('没有这个授权')
  const record = certificationOf(context.device, signedIn(context))
  // Spreading undefined adds nothing: without a certification the field has no value, and the
  // required check refuses the submission.
  const certified = record.id && { value: record.id, object: { _tips: pendingOf(record) } }
  return {
    tag,
    title: '花店收款授权',
    subtitle: '开通花店收款服务，需要您授权以下信息',
    company: '云花收银',
    fields: [
      { type: 'realname', field: 'realname', title: '店铺认证', required: true, help: '用于核实经营主体身份', ...certified },
      { type: 'bankcard', field: 'card', title: '收款银行卡', help: '货款结算到这张银行卡' },
      { type: 'text', field: 'shortname', title: '店铺简称', required: true, placeholder: '显示在顾客的付款凭证上' },
    ],
    detail: '以上信息仅用于开通收款服务。您可以随时联系客服取消授权。',
    agreement: { title: '个人信息授权书', tag: 'privacy' },
    button: { cancel: { text: '拒绝', query: '确定拒绝授权吗？' }, confirm: { text: '同意授权' } },
  }
}

handle({
  'user/readyAppAuth': ({ tag }, context) => formOf(tag, context),
  'user/submitAppAuth': ({ tag, data }, context) => {
    // A pending certification is refused with its own tip before the field is looked at. The
    // realname answer must equal the record's id, while an empty bank card passes because it isn't
    // required.
    for (const { field = '', title, required, object, type, value } of formOf(tag, context).fields!) {
      if (object?._tips) throw new Refusal(object._tips)
      if ((required && !data[field]) || (type === 'realname' && data[field] !== value)) throw new Refusal(`请填写${title}`)
    }
    return { auth: { code: randomUUID() } }
  },
})
