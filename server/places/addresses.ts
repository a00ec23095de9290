import { areaPath } from '../../src/services/format/area-path'
import { DEFAULT_ADDRESS, isDefaultAddress, type ReceivingAddress } from '../../src/types/places/address'
import type { Account } from '../core/accounts'
import { userSlice, type Device } from '../core/devices'
import { positionOf } from './places'
import { regions } from './regions'

export const ORDINARY_ADDRESS = 0

/** The region and the position that belong to an area and what stands behind it. */
export function placeFields(areaId: unknown, address: string): Pick<ReceivingAddress, 'area' | 'areanames' | 'latitude' | 'longitude'> {
  const areas = areaPath(areaId, regions)
  const areanames = areas.map(({ name }) => name).join(' ')
  return { area: { id: areas.at(-1)!.id }, areanames, ...positionOf(areanames + address) }
}

type Seed = [receiver: string, telphone: string, areaId: number, address: string, owner?: number]

const SHOP_OWNER = 2
/** The two shops of whoever owns the book, then those to whom everybody sends. */
const seedsOf = ({ id, phone, person }: Account): Seed[] => [
  [person, phone, 530114, `斗南街道金桂街国际花卉产业园 A 区 12 栋 ${107 + id} 号`],
  [`${person}（翠湖店）`, phone, 530102, `翠湖南路 ${7 + id} 号`],
  ['周小满', '13577120466', 510104, '春熙路街道东大街下东大街段 99 号平安金融中心裙楼三层 306 号商铺，送货请走北侧货梯，到门口请先打电话'],
  ['何师傅', '0871-67328800', 530114, '昆明斗南花卉市场冷链中转仓 3 号门', SHOP_OWNER],
  ['婚礼现场 陈经理', '18787009912', 310101, '外滩中山东一路 27 号宴会厅'],
]

const newcomer = ({ hasPast }: Account) => !hasPast

/** A buyer's address book; the first of a new one becomes the default. */
const books = userSlice((account): ReceivingAddress[] =>
  newcomer(account)
    ? []
    : seedsOf(account).map(([receiver, telphone, areaId, address, owner = account.id], at) => ({
        id: account.id * 1000 + at + 1,
        receiver,
        telphone,
        address,
        ...placeFields(areaId, address),
        type: at ? ORDINARY_ADDRESS : DEFAULT_ADDRESS,
        user: { id: owner },
      })),
)

export const addressesOf = books

/** The address with that id; without one the default, else the first. */
export function addressOf(...[device, account, id]: [...Parameters<typeof books>, id?: unknown]): ReceivingAddress | undefined {
  const book = books(device, account)
  return id ? book.find((each) => each.id === Number(id)) : (book.find(isDefaultAddress) ?? book[0])
}

export function addAddress(device: Device, account: Account, given: Omit<ReceivingAddress, 'id'>): ReceivingAddress {
  const book = books(device, account)
  const id = Math.max(account.id * 1000, ...book.map((each) => each.id)) + 1
  book.unshift({ ...given, id, type: book.length ? ORDINARY_ADDRESS : DEFAULT_ADDRESS, user: { id: account.id } })
  return book[0]!
}

export function makeDefault(book: ReceivingAddress[], chosen: ReceivingAddress): void {
  for (const each of book) each.type = each === chosen ? DEFAULT_ADDRESS : ORDINARY_ADDRESS
}
