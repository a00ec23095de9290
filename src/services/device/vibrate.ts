/** A short haptic tick, where the phone can. */
export function $vibrateShort(): void {
  navigator.vibrate?.(15)
}
