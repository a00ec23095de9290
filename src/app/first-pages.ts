export const HOME = 'pages/home/home'

/** Where many visits begin besides: links lead there. */
export const FURTHER_FIRST_PAGES = ['pages/mall/index', 'pages/mall/detail']

/** Each of these starts with the styles that it needs itself, and its code is found without the long list of all pages. */
export const FIRST_PAGES: readonly string[] = [HOME, ...FURTHER_FIRST_PAGES]
