import { ActionSheet } from 'vant'
import 'vant/es/action-sheet/style'
import { h } from 'vue'
import { openPopup } from './popup'

export async function showActions(items: string[], color?: string): Promise<number> {
  let chosen = -1
  await openPopup((popup) =>
    h(ActionSheet, {
      ...popup,
      actions: items.map((name) => ({ name, color })),
      cancelText: '取消',
      closeOnClickAction: true,
      // the history still steps back for a sheet that has closed when the next one opens
      closeOnPopstate: false,
      onSelect: (_: unknown, index: number) => (chosen = index),
    }),
  )
  return chosen
}
