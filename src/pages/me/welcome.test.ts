/*
 * Runs the welcome page as a user would, with the server and the map replaced by fixed answers. A
 * place is picked, a second pick fails, then a line of work is chosen and saved. The requests
 * gathered in `sent` show what each step passed on.
 */
import { createPinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { getStorage } from '@/runtime/storage'
import { wgs84togcj02 } from '@/services/format/gcj02'
import { unitPage } from '../../../tests/support/unit-page'
import Welcome from './welcome.vue'

/**
 * Gives the page time to work through its pending replies before the next look at it.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve, 20))

test('the city comes from the map, and saving it moves the user into its zone', async () => {
  const zone = { zrid: 7, name: '云南 昆明', hsups: [] }
  const replies: Record<string, unknown> = {
    'pre/getDataDicSet': { userWork: [{ id: 3, value: '批发商' }] },
    'main/getAddressByLatLng': { areanames: '云南省 昆明市 呈贡区', area: { id: 530114 } },
    'user/saveUserInfo': { area: { id: 530114 } },
    'main/setUserArea': zone,
  }
  const sent: Record<string, unknown> = {}
  vi.stubGlobal('fetch', async (url: string, { body }: { body: string }) => {
    // What follows the common path names the call, and serves as key for both its reply and its
    // recorded body.
    const api = url.split('/api/new/')[1]!
    sent[api] = JSON.parse(body)
    return new Response(JSON.stringify({ code: 0, data: replies[api] }))
  })
  const root = document.createElement('div')
  const $chooseLocation = vi.fn()
  unitPage({ $chooseLocation }).appOf(Welcome).use(createPinia()).mount(root)
  await settled()
  // A button that is not there makes this throw, so each tap also checks that its text is shown.
  const tap = async (text: string) => {
    ;[...root.querySelectorAll('button')].find((each) => each.textContent!.includes(text))!.click()
    await settled()
  }

  // The same point in the map's own coordinates, which the next pick must start from.
  const [longitude, latitude] = wgs84togcj02(102.8, 24.9)
  $chooseLocation.mockResolvedValue({
    longitude: 102.8,
    latitude: 24.9,
    name: '斗南花市',
    address: '斗南路 1 号',
    gcj02: { longitude, latitude },
  })
  await tap('点击定位选择我的城市')
  expect(sent['main/getAddressByLatLng']).toMatchObject({ longitude: 102.8, latitude: 24.9, coordtype: 'wgs84' })

  // a pick that fails leaves the one before
  replies['main/getAddressByLatLng'] = undefined
  await tap('云南省 昆明市 呈贡区')
  // The failed pick still opened at the place chosen before.
  expect($chooseLocation).toHaveBeenLastCalledWith({ longitude, latitude })
  await tap('批发商')
  await tap('完成')
  // The address is the place's name, which goes before its street, and the area comes from the
  // first lookup.
  expect(sent['user/saveUserInfo']).toMatchObject({ work: 3, area_id: 530114, address: '斗南花市', longitude: 102.8, latitude: 24.9 })
  expect(sent['main/setUserArea']).toMatchObject({ aid: 530114 })
  expect(getStorage('zoneinfo')).toEqual(zone)
})
