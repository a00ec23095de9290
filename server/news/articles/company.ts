/*
 * Holds company pages as HTML strings, which the article library merges with its other texts,
 * using the keys as tags.
 */
import { heading, link, list, picture, table, text } from './markup'
import type { Text } from './text'

/**
 * These texts set no id, so the library numbers them by position: a key added in front shifts the
 * ids of those behind it.
 */
export const company: Record<string, Text> = {
  about: {
    title: '关于 Vandoro',
    hide_head: true,
    detail:
      picture('rose-red', '清晨的花市') +
      text('Vandoro 把花田和花店连在一起。花店在手机上看行情、选花、下单，第二天清晨就能收到从产地直接发出的鲜花。') +
      heading('我们在做的事') +
      list(
        '按统一标准分级，看到的等级就是收到的等级。',
        '产地集货、全程冷链，减少中间的等待和损耗。',
        '价格公开，每一扎花的来源都能查到。',
      ) +
      text(`想了解最新动态，请看${link('/pages/news/list', '新闻公告')}。`),
  },
  contact: {
    title: '联系我们',
    hide_head: true,
    detail:
      table(
        ['事项', '联系方式', '时间'],
        ['订单与售后', link('tel:4000000000', '400-000-0000'), '每天 06:00–22:00'],
        ['供应商入驻', 'supplier@vandoro.example', '工作日 09:00–18:00'],
        ['意见与投诉', 'care@vandoro.example', '工作日 09:00–18:00'],
      ) + text('地址：云南省昆明市呈贡区斗南花卉市场 3 号交易馆二楼'),
  },
}
