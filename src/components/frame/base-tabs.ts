import { MAIN_STATION_NAME } from '@/services/config/records'

/** One item of the in-page tab bar: a word, its icons, and where it leads. */
export interface BaseTab {
  text: string
  icon: string
  selected: string
  /** any link that `$goto` opens */
  url: string
  /** a page of the app's tab bar, which is switched to */
  tab?: boolean
}

const looks = {
  分类: { icon: 'i-ph-squares-four', selected: 'i-ph-squares-four-fill' },
  集采分站: { icon: 'i-ph-storefront', selected: 'i-ph-storefront-fill' },
  [MAIN_STATION_NAME]: { icon: 'i-ph-warehouse', selected: 'i-ph-warehouse-fill' },
  Tavimo: { icon: 'i-ph-play-circle', selected: 'i-ph-play-circle-fill' },
  首页: { icon: 'i-ph-house', selected: 'i-ph-house-fill' },
  采购单: { icon: 'i-ph-basket', selected: 'i-ph-basket-fill' },
  我的: { icon: 'i-ph-user', selected: 'i-ph-user-fill' },
}

const item = (text: keyof typeof looks, url: string, tab = false): BaseTab => ({ text, ...looks[text], url, tab })

/** The items of a page: those of the supplies mall, or of the market, with or without a locked sub-station. */
export function baseTabs(supplies: boolean, locked: boolean): BaseTab[] {
  if (supplies) {
    return [
      item('分类', '/pages/home/placeorder'),
      locked ? item(MAIN_STATION_NAME, '/pages/mall/premall') : item('Tavimo', '/pages/social/index'),
      item('首页', '/pages/home/home'),
      item('采购单', '/pages/shop/shopcart'),
      item('我的', '/pages/home/me'),
    ]
  }
  if (locked) {
    return [
      item('分类', '/pages/home/classify'),
      item('首页', '/pages/mall/index?expand=true'),
      item('采购单', '/pages/mall/shopcart'),
      item('我的', '/pages/home/me'),
    ]
  }
  return [
    item('分类', '/pages/home/placeorder', true),
    item('集采分站', '/pages/mall/wholesale'),
    item('首页', '/pages/home/home', true),
    item('采购单', '/pages/mall/shopcart'),
    item('我的', '/pages/home/me', true),
  ]
}
