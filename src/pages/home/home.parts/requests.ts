import { storedZone } from '@/services/api/request'

/** What the home page asks first, in one place for the page and for those who ask ahead of it. */
export const indexRequest = () => ({ hsups: storedZone().hsups ?? [], zrid: storedZone().zrid })

export const GOODS_AT_ONCE = 12
