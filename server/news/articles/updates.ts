import { list } from './markup'
import type { Text } from './text'

/** The update log, newest first. */
export const updates: Text[] = [
  { title: '6.0.1 体验优化', detail: list('采购单加载更快', '修复个别机型扫码后无反应的问题') },
  { title: '6.0 全新首页与会员中心', detail: list('首页更快，行情一眼看清', '会员等级与权益全面升级') },
  { title: '5.8 花材辅料商城上线', detail: list('包装纸、丝带、花器一站购齐', '支持多家店铺合并下单') },
]
