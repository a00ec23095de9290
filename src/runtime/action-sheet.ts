import { ActionSheet } from 'vant'
import 'vant/es/action-sheet/style'
import { h } from 'vue'
import { openPopup } from './popup'

/**
 * Offers a choice of lines. Answers the index of the chosen one, -1 when the sheet is closed without one. The answer
 * comes within the tap, not when the sheet has slid away: an iPhone opens its picker and its clipboard only then.
 */
export function openActionSheet(items: string[], color?: string): Promise<number> {
  return new Promise((resolve) => {
    void openPopup(
      (popup) =>
        h(ActionSheet, {
          ...popup,
          actions: items.map((name, index) => ({ name, color, callback: () => resolve(index) })),
          cancelText: '取消',
          closeOnClickAction: true,
          // the history still steps back for a sheet that has closed when the next one opens
          closeOnPopstate: false,
        }),
      () => resolve(-1),
    )
  })
}
