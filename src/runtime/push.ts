/*
 * Prefers `window.phonePush`, read at each call, over what `webPush()` gives.
 */
import type { PushService } from './push-service'
import { webPush } from './web-push'

export const pushService = (): PushService | undefined => (window as Window & { phonePush?: PushService }).phonePush ?? webPush()
