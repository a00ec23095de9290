/*
 * Feeds pickPlace a stubbed map choice and server reply, and checks how they merge into one
 * address value.
 */
import { expect, test, vi } from 'vitest'
import { unitPage } from '../../../tests/support/unit-page'
import { pickPlace } from './find-place'

const [$callapi, $chooseLocation] = [vi.fn(), vi.fn()]
/**
 * Both names share one stub, so the reply is the same whichever of them sends the request.
 */
const { actions } = unitPage({ $callapi, $send: $callapi, $chooseLocation })

test.each([
  { name: '斗南花市', address: '斗南路 1 号', expected: '斗南路 1 号斗南花市' },
  { name: '', address: '斗南路 1 号', expected: '斗南路 1 号' },
  { name: '斗南花市', address: '', expected: '斗南花市' },
  { name: '', address: '', expected: '彩云南路' },
])('a place "$name" at "$address" gives the address "$expected"', async ({ name, address, expected }) => {
  $chooseLocation.mockResolvedValue({
    name,
    address,
    longitude: 102.8,
    latitude: 24.9,
    gcj02: { longitude: 102.8, latitude: 24.9 },
  })
  // The server's own address is the last resort: it shows up where name and address are both
  // empty.
  $callapi.mockResolvedValue({ data: { areanames: '云南省 昆明市 呈贡区', area: { id: 530114 }, address: '彩云南路' } })
  expect(await pickPlace(actions, { longitude: 102.8, latitude: 24.9 }, '')).toEqual({
    address: expected,
    areanames: '云南省 昆明市 呈贡区',
    area_id: 530114,
    longitude: 102.8,
    latitude: 24.9,
  })
})
