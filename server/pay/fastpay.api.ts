/*
 * Lists the signed-in account's bank cards that have `fastpay` set, under ids raised by 70,000, so
 * card 3 becomes 70003.
 */
import { signedIn, handle } from '../core/handlers'
import { bankCards } from '../wallet/bank-cards'

handle({
  'pay/getFastPayCards': (_request, context) => ({
    cards: bankCards(context.device, signedIn(context))
      .filter((card) => card.fastpay)
      .map((card) => ({
        id: 70_000 + card.id,
        title: `${card.banktype?.value}（尾号${card.cardno.slice(-4)}）`,
        image: `${context.origin}/pay/logo/bankweb`,
        accttype_text: '储蓄卡',
        card,
      })),
  }),
})
