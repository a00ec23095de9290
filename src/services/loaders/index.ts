export { useEdits, useRowEdits } from './edits'
export { askDetails, noteOnRow, renewalOf, renewRows } from './rows'
export { $Loader, Loader, type LoaderOptions } from './loader'
export { $Pager, Pager, type PagerOptions } from './pager'
