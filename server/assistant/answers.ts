/*
 * Answers a question by fixed rules, without keeping any state. Words about care get the care
 * guide, a named variety, kind or colour gets a table of goods in stock, and the rest gets choices
 * that narrow the question down. answerTo() picks the rule, varietiesIn() reads the wish from the
 * text, and offer() prices and sorts the goods.
 */
import { formatMoney } from '../../src/services/format/money'
import type { AssistantMessage, ProductCard, Question, Suggestion } from '../../src/types/assistant/assistant'
import type { Product } from '../../src/types/product/product'
import type { Device } from '../core/devices'
import { classifies, varieties, type Variety } from '../product/catalogue/varieties'
import { priceAt, products } from '../product/products'

/** No model answers here: a few rules do, from the goods of the market. */
export type Written = Pick<AssistantMessage, 'desc' | 'data'> & { content: string }

const MOST_ROWS = 5
const FENCE = '```'

const choices: Suggestion[] = [
  { title: '今天玫瑰什么价格？' },
  { title: '帮我推荐一些花' },
  { title: '鲜花到货后怎么养护？' },
  { title: '洋桔梗多少钱一扎？' },
  { title: '去交易大厅看看', query: '要离开对话，去交易大厅吗？', url: '/pages/mall/index' },
  { title: '售后有时间限制吗？', msg: '签收后 24 小时内，可以在订单里申请售后。' },
  { title: '有哪些白色的配花？' },
]

const CARE = `### 到货后的养护
- **醒花**：连包装深水浸泡 4 小时
- **剪根**：斜剪 2 厘米，去掉水位以下的叶子
- **换水**：每天一次，加保鲜剂

放在 2 到 8 度的阴凉处，避开空调风口和水果。`

/**
 * Builds a fenced block headed "choices" and the title. The sender in chats paces only the text
 * before the first fence, so prose belongs in front of the groups.
 */
const group = (title: string, items: string[]) => `\n${FENCE}choices ${title}\n${items.map((item) => `- ${item}\n`).join('')}${FENCE}`

const cardOf = ({ id, name, images, price, attribute, supplier, totalsales, stock, bulkable, freefillable }: Product): ProductCard => ({
  id,
  name,
  stock,
  image: images?.split(';')[0],
  subtitle: supplier?.name,
  price: formatMoney(price),
  sales: totalsales,
  attrs: [`${attribute?.level?.value}级`, attribute?.length?.value ?? '', attribute?.norm?.value ?? ''].filter(Boolean),
  tags: ['当日采摘', ...(bulkable ? ['量大优惠'] : []), ...(freefillable ? ['满赠'] : [])],
  url: `/pages/mall/detail?pid=${id}`,
})

/** The varieties that a question names: by their own name, or by kind and colour. Nothing when it names none of these. */
function varietiesIn(text: string): Variety[] | undefined {
  const named = varieties.filter(({ name }) => text.includes(name))
  const kinds = classifies.filter(({ name }) => text.includes(name)).map(({ id }) => id)
  const colours = varieties.map(({ colour }) => colour).filter((colour) => text.includes(colour))
  // A variety's own name is enough by itself. Undefined means that nothing was recognised, which
  // differs from an empty list.
  if (!kinds.length && !colours.length) return named.length ? named : undefined
  // A kind and a colour must both fit when both are named; several kinds or several colours widen
  // the choice. If no variety has the pair, the list is empty.
  const fitting = varieties.filter(
    ({ classify, colour }) => (!kinds.length || kinds.includes(classify)) && (!colours.length || colours.includes(colour)),
  )
  // A variety can stand here twice, which does no harm, as offer() only asks whether an id occurs.
  return [...named, ...fitting]
}

function offer(device: Device, wanted: Variety[]): Written {
  // The goods are copied with the price for buying the whole stock, so neither the new price nor
  // the sorting touches the shared products.
  const goods = [...products(device).values()]
    .filter(({ pproduct_id, stock }) => stock > 0 && wanted.some(({ id }) => id === pproduct_id))
    .map((product) => ({ ...product, price: priceAt(product, product.stock) }))
    .sort((a, b) => a.price - b.price)
  if (!goods.length) return { content: '今天没有这样的花在售，换个颜色或品类试试吧。', data: { choices } }
  const cheapest = goods.slice(0, MOST_ROWS)
  // The sentence above the table counts all goods, the table only the cheapest: 12 goods give "12"
  // and five rows.
  const rows = cheapest.map(
    ({ name, attribute, price, stock }) => `| ${name} | ${attribute?.level?.value}级 | ${formatMoney(price)} | ${stock} |`,
  )
  return {
    content: [
      '### 今日行情',
      `在售的共有 **${goods.length}** 款，每扎 **${formatMoney(goods[0]!.price)}** 元起。最实惠的是：`,
      '',
      '| 品种 | 等级 | 元/扎 | 库存 |',
      '| --- | --- | --- | --- |',
      ...rows,
    ].join('\n'),
    desc: '以上为 VIP 买足优惠数量时的价格，随行情变动，以下单时为准',
    data: { products: cheapest.map(cardOf), choices },
  }
}

export function answerTo(device: Device, { content, data }: Question): Written {
  const wanted = varietiesIn(content)
  // Care goes first, so a question that names a flower and asks how to keep it gets the guide, not
  // prices.
  if (/养护|怎么养|保鲜|醒花/.test(content)) {
    const image = `${device.origin}/pictures/hydrangea-blue.webp`
    return { content: CARE, data: { choices, articles: [{ id: 1, title: '花店保鲜手册', intro: '从开箱到上架，让花期多三天', image }] } }
  }
  // An empty list is truthy too: it leads to the reply that nothing fitting is on sale, not to the
  // general choices.
  if (wanted) return offer(device, wanted)
  // Pictures are joined by semicolons, so "a;b" counts as 2. They are mentioned only when the text
  // matched no rule.
  const opening = data?.images ? `收到 ${data.images.split(';').length} 张图片。我还认不出图里的花，` : ''
  return {
    content: `${opening}告诉我**品类**和**颜色**，我来帮您挑：${group('品类', ['玫瑰', '洋桔梗', '康乃馨'])}${group('颜色', ['红色', '粉色', '白色'])}`,
  }
}
