import { statusBarHeight } from '@/runtime/system'
import { customBarHeight } from './bars'

/** heights for components that draw their own title bar, px */
export const StatusBar = statusBarHeight()
export const CustomBar = StatusBar + customBarHeight
