/** The phone's push service: Web Push, unless a phone shell hands over its own as `window.phonePush` before the app starts. */
export interface PushService {
  /** what the server needs to reach this phone, under the names of the service */
  client(): Record<string, unknown> | Promise<Record<string, unknown>>
  /** that has changed since it was asked for */
  onNewClient?(listener: () => void): void
  isEnabled(): boolean | Promise<boolean>
  /** shows the phone's settings for this app's notifications */
  openSettings(): void
  /** takes this app's notifications out of the tray */
  clear(): void
  onTap(listener: (payload: unknown) => void): void
  /** a message has come while the app runs */
  onArrival(listener: (payload: unknown) => void): void
  /** puts a silent notification of the app's own into the tray, beside the others */
  post(notification: { title: string; content: string; payload: string }): void
}
