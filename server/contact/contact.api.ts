/*
 * Answers service contacts, turns phone keys back into numbers and sends verification codes.
 */
import type { OnlineService } from '../../src/types/contact/online-service.api'
import { isSolved } from '../account/captcha'
import { Answer, Refusal, handle } from '../core/handlers'
import { sendCode } from '../core/sms'
import { decryptPhone, encryptPhone } from './phones'

const desk = '4000000000'

const general = (origin: string): OnlineService[] => [
  { title: '客服热线', type: 'call', value: desk },
  { title: '帮助中心', type: 'page', value: '/pages/other/help' },
  { title: '客服微信', type: 'image', value: `${origin}/utils/qrcode?text=${encodeURIComponent('Vandoro 客服')}` },
  { title: '资材客服', type: 'call', value: '4000000001' },
]

handle({
  'main/getOnlineService': ({ subtype }, { origin }) => ({
    services: subtype === 'supplier' ? [{ title: '联系商家', type: 'call', value: encryptPhone('13800000003') }] : general(origin),
  }),
  'main/decryptPhone': ({ ep }) => {
    // Keys are held in memory by encryptPhone, so one from before a restart is unknown and gets
    // the refusal.
    const phone = decryptPhone(ep)
    if (!phone) throw new Refusal('号码已失效，请刷新后再试')
    return { phone }
  },
  'user/sendVerifyPhone': ({ phone, usetype, verify }, { device }) => {
    if (!/^1\d{10}$/.test(phone)) throw new Refusal('手机号码不正确')
    if (!isSolved(verify)) throw new Refusal('图片验证码错误')
    // Reached only with a number of 11 digits starting with 1 and a solved captcha. Purpose and
    // phone together name the code, so the same phone has a different name for each usetype.
    return new Answer({ msg: sendCode(device, `${usetype} ${phone}`, phone), data: {} })
  },
})
