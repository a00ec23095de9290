/*
 * Keeps the market's pickup sites and finds them by id, by keeper or by the city of an address.
 * `siteById`, `siteOf` and `ownSite` hand out the stored object itself, so a change made to it
 * shows in later lookups, while `sitesFor` returns enriched copies. `makeUsual` records a user's
 * choice for each city, and `sitesFor` reads it back to mark the default.
 */
import type { PickupSite } from '../../src/types/confirm/delivery'
import type { ReceivingAddress } from '../../src/types/places/address'
import { SITE_CLOSED, type OwnSite } from '../../src/types/sites/site.api'
import type { Account } from '../core/accounts'
import { marketSlice, userSlice, type Device } from '../core/devices'
import { Refusal, signedIn, type Context } from '../core/handlers'

/**
 * The position carries the meaning: the order here, in `seeds` and in the destructuring of
 * `allSites` must change together.
 */
type Seed = [
  id: number,
  name: string,
  areanames: string,
  address: string,
  principal: string,
  telphone: string,
  longitude: number,
  latitude: number,
]

/**
 * The ids have gaps, so a site is found by its id and not by its position.
 */
const seeds: Seed[] = [
  [1, '斗南花市自提点', '云南省 昆明市 呈贡区', '斗南街道金桂街 18 号花卉物流中心东门', '杨丽', '13888012210', 102.7965, 24.8986],
  [2, '翠湖自提点', '云南省 昆明市 五华区', '翠湖南路 33 号', '李志明', '13888014521', 102.7032, 25.0475],
  [4, '盘龙江自提点', '云南省 昆明市 盘龙区', '北京路延长线 612 号', '盘龙江站长', '13800000004', 102.7268, 25.0621],
  [11, '春熙路自提点', '四川省 成都市 锦江区', '红星路三段 1 号负一层', '周敏', '13980015512', 104.0838, 30.6552],
  [12, '高新花艺自提点', '四川省 成都市 武侯区', '天府大道北段 1480 号', '陈浩', '13980017733', 104.0679, 30.5872],
]

export const allSites = marketSlice(() =>
  seeds.map(([id, name, areanames, address, principal, telphone, longitude, latitude]): OwnSite => ({
    id,
    name,
    fullname: `Vandoro ${name}`,
    areanames,
    address,
    principal,
    telphone,
    longitude,
    latitude,
    status: 0,
  })),
)

/**
 * Closed sites are hidden here but still found by `siteById`, which is how a keeper can reach a
 * closed site and open it again.
 */
export const openSites = (device: Device): OwnSite[] => allSites(device).filter(({ status }) => status !== SITE_CLOSED)

/**
 * Text ids work through `Number`. An undefined id becomes NaN and equals nothing, which `siteOf`
 * relies on for users without a site.
 */
export const siteById = (device: Device, id: unknown): OwnSite | undefined => allSites(device).find((site) => site.id === Number(id))

/** The site that a user runs. */
export const siteOf = (device: Device, { user }: Account): OwnSite | undefined => siteById(device, user.pickupsite?.id)

/** The site of the signed-in keeper; anybody else is refused. */
export function ownSite(context: Context): OwnSite {
  const site = siteOf(context.device, signedIn(context))
  if (!site) throw new Refusal('您还不是拼单点负责人')
  return site
}

/** Each user's usual site in a city. */
const usual = userSlice(() => new Map<string, number>())

/**
 * The second of the space-separated parts: '云南省 昆明市 呈贡区' gives '昆明市'. Fewer than two parts give an
 * empty text, which matches no seeded site.
 */
const cityOf = (areanames = '') => areanames.split(' ')[1] ?? ''

const KM_PER_DEGREE = 111.2
/**
 * Treats the earth as flat, which is close enough within a city. Degrees of longitude shrink with
 * the cosine of the latitude: at 25° north, 0.1° east is about 10.1 km and 0.1° north about 11.1
 * km.
 */
function distance(site: PickupSite, { longitude, latitude }: ReceivingAddress): number {
  // Without coordinates every site is 0 away, and the stable sort leaves them in their stored
  // order.
  if (!longitude || !latitude) return 0
  const east = (site.longitude! - longitude) * Math.cos((latitude * Math.PI) / 180)
  return Math.hypot(east, site.latitude! - latitude) * KM_PER_DEGREE
}

/** The sites that serve an address, the nearest first, with the boxes that an order of that weight fills. */
export function sitesFor(device: Device, account: Account, address: ReceivingAddress, kg = 0): PickupSite[] {
  const city = cityOf(address.areanames)
  const own = usual(device, account).get(city)
  // Filtering and mapping build new objects, so neither the sort nor the added fields touch the
  // stored sites. A box is counted for each 15 kg begun: 31 kg fills 3, and a weight of 0 lists no
  // packages.
  return openSites(device)
    .filter(({ areanames }) => cityOf(areanames) === city)
    .map((site) => ({
      ...site,
      distance: distance(site, address),
      default: site.id === own,
      statisinfo: `近 7 天拼单 ${site.id * 9 + 12} 单，平均 ${8 + (site.id % 3)} 元/箱`,
      packageinfo: { packages: kg ? [{ size: '60cm', count: Math.ceil(kg / 15) }] : [] },
    }))
    .sort((a, b) => a.distance - b.distance)
}

/**
 * The city comes from the site itself. A second choice in the same city replaces the first; those
 * for other cities stay.
 */
export function makeUsual(device: Device, account: Account, id: unknown): void {
  const site = siteById(device, id)
  if (!site) throw new Refusal('自提点不存在')
  usual(device, account).set(cityOf(site.areanames), site.id)
}
