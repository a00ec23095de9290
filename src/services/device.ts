import { platform, systemInfo } from '@/runtime/system'

/** height of a title bar without the phone's status bar, px */
export const customBarHeight = platform === 'android' ? 50 : 45

/** heights for components that draw their own title bar, px */
export const StatusBar = systemInfo().statusBarHeight
export const CustomBar = StatusBar + customBarHeight
