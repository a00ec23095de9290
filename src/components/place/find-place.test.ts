import { expect, test, vi } from 'vitest'
import { appActions } from '@/services/actions/page-actions'
import { $callapi } from '@/services/api/api'
import { $chooseLocation } from '@/services/device/location'
import { pickPlace } from './find-place'

vi.mock('@/services/api/api')
vi.mock('@/services/dialogs/dialogs')
vi.mock('@/services/device/location', () => ({ $chooseLocation: vi.fn(), wgs84togcj02: (...point: number[]) => point }))

test.each([
  { name: '斗南花市', address: '斗南路 1 号', expected: '斗南路 1 号斗南花市' },
  { name: '地图位置', address: '斗南路 1 号', expected: '斗南路 1 号' },
  { name: '斗南花市', address: '', expected: '斗南花市' },
  { name: '地图位置', address: '', expected: '彩云南路' },
])('a place "$name" at "$address" gives the address "$expected"', async ({ name, address, expected }) => {
  vi.mocked($chooseLocation).mockResolvedValue({
    name,
    address,
    longitude: 102.8,
    latitude: 24.9,
    gcj02: { longitude: 102.8, latitude: 24.9 },
  })
  vi.mocked($callapi).mockResolvedValue({ data: { areanames: '云南省 昆明市 呈贡区', area: { id: 530114 }, address: '彩云南路' } })
  expect(await pickPlace(appActions, { longitude: 102.8, latitude: 24.9 }, '')).toEqual({
    address: expected,
    areanames: '云南省 昆明市 呈贡区',
    area_id: 530114,
    longitude: 102.8,
    latitude: 24.9,
  })
})
