import { reactive } from 'vue'

/** The tab bar's state that pages set while the app runs; the index counts from the left, from 0. */
export const tabBar = reactive({
  hidden: false,
  badges: {} as Record<number, string>,
})

export function setTabBarBadge(index: number, text: string): void {
  tabBar.badges[index] = text
}

export function removeTabBarBadge(index: number): void {
  delete tabBar.badges[index]
}

export function showTabBar(): void {
  tabBar.hidden = false
}

export function hideTabBar(): void {
  tabBar.hidden = true
}

export function resetTabBar(): void {
  Object.assign(tabBar, { hidden: false, badges: {} })
}
