import type { DropShip } from '@/types/confirm/delivery'

export interface Remarks {
  /** typed by the buyer */
  remark: string
  /** marked wishes for the flowers, and for logistics and packing */
  productremark: string
  logistpackremark: string
}

/** All remarks as one text, in the form in which the packing hall reads them. */
export function composeRemark({ remark, productremark, logistpackremark }: Remarks): string {
  if (!remark && !productremark && !logistpackremark) return ''
  const part = (mark: string, text: string) => (text ? `$${mark}:${text}` : '$')
  return `${remark}${part('花材备注', productremark)}${part('物流打包备注', logistpackremark)}$`
}

/** What a remark adds to that of the order that the purchase goes into. */
export const addedRemark = (remark: string, present: string): string => (remark && present && !present.includes(remark) ? `${remark},` : '')

/** The person who hands the goods on, as the remark names them; an error when something is missing. */
export function dropShipBlock({
  sendthirdpeople,
  sendthirdphone,
  sendthirdaddress,
  sendthirdtype,
}: DropShip): { block: string } | { error: string } {
  if (!sendthirdpeople || !sendthirdphone) return { error: '必须填写代发人信息和电话' }
  if (sendthirdtype === 'sendthirdplatform' && !sendthirdaddress) return { error: '选择平台代送给代发人，必须填写地址' }
  const ways = { sendthirdplatform: '平台送达', sendthirdself: '自提' }
  const way = sendthirdtype && ways[sendthirdtype]
  if (!way) return { error: '请在物流方式中选择代发的送达方式' }
  return { block: `【代发人：${sendthirdpeople};代发人电话：${sendthirdphone};送达地址：${sendthirdaddress ?? ''}代发人提货方式：${way}】` }
}
