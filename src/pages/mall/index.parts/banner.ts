import { MAIN_STATION } from '@/services/config/records'
import type { HallOptions } from './hall-query'

/** Who comes for something particular is shown no ads. */
export const showsAds = ({ classifyid, flag, recid, keyword }: HallOptions): boolean => !(classifyid || flag || recid || keyword)

/** The ad that the hall begins with, that of a sub-station where one is chosen. */
export const bannerKey = (whid?: string | number): string => `mallbanner-${whid || MAIN_STATION}`

export const BANNER_SIZE = '!normal'
