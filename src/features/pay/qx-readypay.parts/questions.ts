import { usePageActions } from '@/services/actions/page-actions'
import { formatMoney } from '@/services/format/money'
import { formatDate } from '@/services/format/time'
import type { BegunPayment } from '../begun'
import { termsOf } from '../purchase'
import { isWallet } from './pay-order'

function timeOf({ at }: BegunPayment): string {
  const [day, today] = [at, Date.now()].map((time) => formatDate(new Date(time), 'yyyy-MM-dd'))
  return `${day === today ? '' : `${day} `}${formatDate(new Date(at), 'hh:mm')}`
}

/** What went that way: of a payment to which the wallet adds its part, the rest. */
const amountOf = (payment: BegunPayment) =>
  formatMoney((payment.way && !isWallet(payment.way) && payment.rest) || termsOf(payment.purpose).money)

const told = (payment: BegunPayment) => `您在 ${timeOf(payment)} 发起的一笔 ￥${amountOf(payment)} 的${payment.way?.name || '付款'}`

const LINK_STAYS = '对方的链接仍能付款，不用他付时请先告诉他。'

/** What the user is asked and told about payments that he began before. Each answer is undefined after a step back. */
export function useQuestions() {
  const { $showModal } = usePageActions()
  let isAsking = false

  async function ask(title: string, content: string, confirmText: string, cancelText?: string): Promise<boolean | undefined> {
    let answer: boolean | undefined
    isAsking = true
    const buttons = { confirmText, cancelText, showCancel: !!cancelText }
    await $showModal({ title, content, ...buttons, onConfirm: () => (answer = true), onCancel: () => (answer = false) })
    isAsking = false
    return answer
  }

  /** Whether that payment was for what is to be paid now. */
  const isThisOne = (payment: BegunPayment, isPaid: boolean) =>
    ask('已有一笔付款', `${told(payment)}${isPaid ? '已经支付成功' : '还没有到账'}。它就是现在这一笔吗？`, '就是这笔', '另付一笔')

  /** Whether the user wants to pay although that one may bring money. */
  const goesOnDespite = (payment: BegunPayment) =>
    ask(
      '上一笔付款还没有结果',
      `${told(payment)}还没有结果。若${payment.link ? '对方' : ''}已付款，请等结果；没有付款，或现在是另外一笔，可以继续。${payment.link ? LINK_STAYS : ''}`,
      '继续支付',
      '已付款，等结果',
    )

  /** True when the user wants to see what it brought. */
  const tellOfPaid = (payment: BegunPayment, hasMore: boolean) =>
    ask('支付成功', `${told(payment)}已经支付成功。`, ...((hasMore ? ['查看订单', '知道了'] : ['知道了']) as [string, string?]))

  return { isAsking: () => isAsking, isThisOne, goesOnDespite, tellOfPaid }
}

export type Questions = ReturnType<typeof useQuestions>
