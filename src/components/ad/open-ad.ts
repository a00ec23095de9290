import type { FirstActions } from '@/services/actions/first-actions'
import { $monitor } from '@/services/monitor'
import type { AdCell } from '@/types/app/ad.api'

/** The tap on a cell or on a page of its carousel. */
export function openAd({ $doMenuAction }: FirstActions, cell: AdCell): void {
  if (!cell.url) return
  void $monitor({ content: 'cellTap', targetUrl: cell.url })
  $doMenuAction(cell)
}
