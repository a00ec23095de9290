/*
 * Serves settings and lookup tables: dictionaries for a comma-separated list of types, feature
 * switches, the event bus and the areas. None of its handlers asks for a sign-in.
 */
import { dictionary } from '../catalogue/dictionary'
import type { Family } from '../family'
import { eventbusOf } from '../notices'
import { regions } from '../regions'

export const pre: Family = {
  'pre/getDataDicSet': ({ types }) => dictionary(types.split(',')),
  'pre/getSetting': (_request, { origin, world }) => ({
    qxtrack: { url: `${origin}/track`, appid: 'vandoro' },
    eventbus: eventbusOf(world, origin),
    arbitration_phones: { default: '4000000000' },
    video_enable: true,
    rebate: true,
    uniphonelogin: true,
  }),
  'pre/getAreasData': () => regions,
  'pre/getNfcVals': () => ({}),
}
