/** What a member does next, by the day's last sign-in and sign-out ("hh:mm"). */
export function nextStep(signtime: string, sigouttime: string, sigoutfinish: boolean): '签到' | '签退' {
  return !signtime || (!sigoutfinish && sigouttime > signtime) ? '签到' : '签退'
}
