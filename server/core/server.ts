export { serveBus } from './bus'
export { answer } from './requests'

// the market's days and hours are China's, wherever this runs
process.env.TZ = 'Asia/Shanghai'

// every module enters its own handlers, steerings and file addresses
import.meta.glob(['../**/*.ts', '!../**/*.test.ts', '!./main.ts'], { eager: true })
