export { useEdits, useRowEdits } from './edits'
export { $Loader, Loader, type LoaderOptions } from './loader'
export { $Pager, Pager, type PagerOptions } from './pager'
