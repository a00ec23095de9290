import { platform } from '@/runtime/system'

/** height of a title bar without the phone's status bar, px */
export const customBarHeight = platform === 'android' ? 50 : 45
