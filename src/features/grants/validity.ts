/*
 * Labels an expiry stamp, falling back to 长期有效 without a formatted time.
 */
import { $sFormatStamp } from '@/services/format/time'

export const validityOf = ({ expire }: { expire?: number | null }): string => `有效期:${$sFormatStamp(expire) || '长期有效'}`
