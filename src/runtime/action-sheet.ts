import { ActionSheet } from 'vant'
import 'vant/es/action-sheet/style'
import { createApp, h, ref } from 'vue'
import { coverPage, topPage } from './pages'

export function showActions(items: string[]): Promise<number> {
  return new Promise((resolve) => {
    const open = ref(true)
    const close = () => (open.value = false)
    const uncover = topPage.value && coverPage(topPage.value, close)
    let chosen = -1
    const place = document.createElement('div')
    document.querySelector('#app')!.append(place)
    const sheet = createApp(() =>
      h(ActionSheet, {
        show: open.value,
        'onUpdate:show': close,
        actions: items.map((name) => ({ name })),
        cancelText: '取消',
        closeOnClickAction: true,
        onSelect: (_: unknown, index: number) => (chosen = index),
        onClosed: () => {
          sheet.unmount()
          place.remove()
          uncover?.()
          resolve(chosen)
        },
      }),
    )
    sheet.mount(place)
  })
}
