export { $Loader, Loader, type LoaderOptions } from './loader'
export { $Pager, Pager, type PagerOptions } from './pager'
