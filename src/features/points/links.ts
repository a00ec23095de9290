export const RULES = '/pages/news/detail?tag=scoreStoreRule'

/** What others see of the points mall when one of its pages is shared. */
export const MALL_SHARE = { title: '积分当钱花，喜欢就“兑”了！', content: '', path: '/pages/me/score/index' }
