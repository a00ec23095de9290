import { $loadUserInfo } from '@/services/user'

/** What the app does once when it starts. None of it holds back the first page. */
export async function launch(): Promise<void> {
  await $loadUserInfo(true)
}
