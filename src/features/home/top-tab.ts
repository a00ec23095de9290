export interface TopTab {
  tag?: string
  title?: string
  subTitle?: string
}

/** until the server has named the tabs */
export const PLACEHOLDERS: TopTab[] = [
  { title: '特惠', subTitle: '特价超值' },
  { title: '推荐', subTitle: '热销花材' },
  { title: '秒杀', subTitle: '看花秒杀' },
]
