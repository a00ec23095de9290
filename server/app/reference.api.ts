/*
 * Answers the lookups a client makes for its surroundings: kinds of goods, dictionaries, settings,
 * areas and shelf tags. Most replies come from fixed tables, while the settings are built for each
 * request, since their addresses depend on the origin and the device.
 */
import { paged, handle } from '../core/handlers'
import { eventbusOf } from '../core/notices'
import { regions } from '../places/regions'
import { dictionary } from '../product/catalogue/dictionary'
import { classifies } from '../product/catalogue/varieties'

// Dictionary types arrive as one string, so "a,b" asks for two of them.
handle({
  'pre/getClassifyList': () => paged(classifies, { size: -1 }),
  'pre/getDataDicSet': ({ types }) => dictionary(types.split(',')),
  'pre/getSetting': (_request, { origin, device }) => ({
    qxtrack: { url: `${origin}/track`, appid: 'vandoro' },
    eventbus: eventbusOf(device, origin),
    arbitration_phones: { default: '4000000000' },
    video_enable: true,
    rebate: true,
    uniphonelogin: true,
  }),
  'pre/getAreasData': () => regions,
  // the tags of the shelves: 0000001012 is at position 12
  'pre/getNfcVals': () => Object.fromEntries(Array.from({ length: 60 }, (_, at) => [`000000${1001 + at}`, `W1A${at + 1}`])),
})
