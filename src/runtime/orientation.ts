/** Keeps the app upright. A browser only allows it for an app that fills the screen; any other stays as it is. */
export function lockPortrait(): void {
  const orientation = screen.orientation as (ScreenOrientation & { lock?: (to: 'portrait') => Promise<void> }) | undefined
  orientation?.lock?.('portrait').catch(() => {})
}
