/*
 * Builds the traders' columns from a fixed list of seeds at each call. What depends on the device
 * is added then: picture and page addresses, whether the column is a favourite, and whether it
 * belongs to the signed-in user.
 */
import type { TraderColumn } from '../../src/types/columns/column.api'
import type { Device } from '../core/devices'
import { daysAgo } from '../core/handlers'
import { isFavourite } from '../product/favourites'

/**
 * owner is an account id. Columns without one are ruled out before ids are compared, since a
 * missing owner would otherwise equal the missing id of a visitor who isn't signed in.
 */
type Seed = [id: number, name: string, picture: string, remark: string, owner?: number]

/**
 * The id 5 is also named by WITH_QUOTES in column.api.ts, so the two must change together.
 */
const seeds: Seed[] = [
  [5, '老周选花', 'rose-red', '十年斗南选花经验，每天凌晨到场挑货。玫瑰、洋桔梗逐扎开箱验过才上架，有问题直接找我。'],
  [7, '阿雯的婚礼花材', 'lisianthus-champagne', '婚礼、宴会用花，一站配齐'],
  [9, '小蔡的花店日用', 'carnation-pink', '社区花店走量款，价格实在', 6],
  [12, '配花配叶专区', 'eucalyptus-green', '尤加利、满天星，每日新货'],
  [16, '区域报价单', 'sunflower-yellow', '当日到货价，随行情更新'],
]

/** The traders' columns as the user of a device sees them. */
export const columnsFor = (device: Device): (TraderColumn & { own: boolean })[] =>
  seeds.map(([id, name, picture, remark, owner]) => ({
    id,
    name,
    remark,
    image: `${device.origin}/pictures/${picture}.webp`,
    quantity: 86_400 - id * 3917,
    starttime: daysAgo(1200),
    qrcode: `${device.origin}/utils/qrcode?text=${encodeURIComponent(`${device.origin}/pages/mall/reccolumndetails?recid=${id}`)}`,
    detail: `<p>${remark}</p><p>我们的规矩是&quot;不新鲜不发货&quot;，签收后 24 小时内可以申请售后。</p>`,
    collect: isFavourite(device, 'reccolumn', id),
    own: !!owner && owner === device.account?.id,
  }))

export const keptColumns = (device: Device): TraderColumn[] => columnsFor(device).filter(({ collect }) => collect)
