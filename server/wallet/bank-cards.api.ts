/*
 * Lists, binds and removes a user's bank cards and switches quick payment on and off. Every card
 * is looked up among those of the signed-in user. Quick payment takes three calls in order: one
 * for the form's values, one that checks the form and sends a code, and one that takes the code
 * and marks the card.
 */
import { $checkIdNum, $checkPhone } from '../../src/services/format/validate'
import type { BankCard } from '../../src/types/wallet/bank-card'
import { isSolved } from '../account/captcha'
import { Answer, daysAgo, handle, paged, Refusal, signedIn, type Context } from '../core/handlers'
import { sendCode, takeCode } from '../core/sms'
import { bankCards, banks, cardBack } from './bank-cards'

const IDENTITY_CARD = '01'
/**
 * Well above the ids of the seeded cards, which are 101 to 103 and 201 to 202.
 */
let lastId = 50_000

const cardsOf = (context: Context) => bankCards(context.device, signedIn(context))

/**
 * Another user's card is refused as if it did not exist.
 */
function cardOf(context: Context, id: unknown): BankCard {
  const card = cardsOf(context).find((each) => each.id === Number(id))
  if (!card) throw new Refusal('银行卡不存在')
  return card
}

handle({
  'user/getBankcardList': (request, context) => paged(cardsOf(context), request),
  'user/getBankcardDetail': ({ bcid }, context) => cardOf(context, bcid),
  'user/saveBankcard': ({ bank_id, cardno, name }, context) => {
    const cards = cardsOf(context)
    const banktype = banks().find(({ id }) => id === Number(bank_id))
    // Stored without spaces, so that the same number typed in another grouping is still found as a
    // duplicate. The duplicate check covers this user's cards, not those of others.
    const digits = cardno.replaceAll(' ', '')
    if (!banktype) throw new Refusal('请选择开户行')
    if (!/^\d{16,19}$/.test(digits)) throw new Refusal('银行卡号不正确')
    if (cards.some((card) => card.cardno === digits)) throw new Refusal('这张银行卡已经绑定过了')
    const card = {
      id: ++lastId,
      banktype,
      cardno: digits,
      name,
      cardback: cardBack(context.origin, banktype),
      fastpay: null,
      created: daysAgo(0),
    }
    cards.unshift(card)
    return card
  },
  // no picture is read here: every photo shows the same sample card
  'user/getBankInfoByImage': (_request, context) => (signedIn(context), { banktype: banks()[2], cardno: '6217000000000012345' }),
  'user/delBankcard': ({ ids }, context) => {
    const cards = cardsOf(context)
    // cardOf refuses an unknown id first. Without that, indexOf would give -1 and splice would
    // remove the last card.
    return { count: cards.splice(cards.indexOf(cardOf(context, ids)), 1).length }
  },
  'user/readyOpenFastPay': ({ bcid }, context) => {
    const { cardno, name, banktype, fastpay } = cardOf(context, bcid)
    // Undefined means that the bank does not offer quick payment; null or false, that it can still
    // be opened.
    if (fastpay === undefined) throw new Refusal('该银行暂不支持快捷支付')
    return {
      form: { cardno, name, bankName: banktype?.value, accttype: '00', idtype: IDENTITY_CARD },
      accttypes: [
        ['00', '储蓄卡'],
        ['02', '信用卡'],
      ],
      idtypes: [
        [IDENTITY_CARD, '身份证'],
        ['03', '护照'],
      ],
    }
  },
  'user/fastPayAgreeApply': ({ phone: form, verify }, context) => {
    // The request's phone field holds the whole form, with the phone number inside it.
    const card = cardOf(context, form.bcid)
    if (!isSolved(verify)) throw new Refusal('图片验证码错误')
    // Just the identity card has its number checked; a passport number passes as it is.
    if (form.idtype === IDENTITY_CARD && !$checkIdNum(form.idcard)) throw new Refusal('证件号码不正确')
    if (!$checkPhone(form.phone)) throw new Refusal('手机号码不正确')
    // The key contains the card's id, so a code sent for one card does not confirm another. The
    // confirmation must use the same key.
    return new Answer({ msg: sendCode(context.device, `fastpay-${card.id}`, form.phone), data: {} })
  },
  'user/fastPayAgreeConfirm': ({ bcid, code }, context) => {
    const card = cardOf(context, bcid)
    if (!takeCode(context.device, `fastpay-${card.id}`, code)) throw new Refusal('验证码不正确')
    card.fastpay = true
    return { id: card.id }
  },
  'user/fastPayUnbind': ({ bcids }, context) => {
    const card = cardOf(context, bcids)
    if (!card.fastpay) throw new Refusal('这张卡没有开通快捷支付')
    // False rather than undefined, so that quick payment can be opened again.
    card.fastpay = false
    return { count: 1 }
  },
})
