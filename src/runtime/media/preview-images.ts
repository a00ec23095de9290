/*
 * Shows pictures in Vant's image preview within a popup, whose promise tells the caller when it is
 * over. The popup's own props control showing and closing; looping and the position display are on
 * only for more than one picture.
 */
import { ImagePreview } from 'vant'
import 'vant/es/image-preview/style'
import { h } from 'vue'
import { withoutSystemMenu } from '../long-press'
import { openPopup } from '../popup'

export interface ImagePreviewRequest {
  images: string[]
  /** the picture shown first, from 0 */
  index: number
  onLongPress: (image: string) => void
}

/** Pictures on the whole screen, to swipe through and to enlarge. Resolves when they are closed. */
export function previewImages({ images, index, onLongPress }: ImagePreviewRequest): Promise<void> {
  return openPopup((popup) =>
    h(
      ImagePreview,
      {
        ...popup,
        ...withoutSystemMenu,
        images,
        startPosition: index,
        loop: images.length > 1,
        showIndex: images.length > 1,
        closeOnPopstate: false,
        overlayStyle: { background: '#000' },
        // Vant tells only the position, so the picture is looked up in the list that was passed
        // in.
        onLongPress: (pressed: { index: number }) => onLongPress(images[pressed.index]!),
      },
      {
        cover: () =>
          h(
            'button',
            {
              class: 'tap-area fixed right-4px top-[calc(4px+var(--safe-top))] text-white',
              type: 'button',
              'aria-label': '关闭',
              // Closes through the popup's own handler, so the button ends it the same way as the
              // preview itself does.
              onClick: () => popup['onUpdate:show'](false),
            },
            [h('i', { class: 'i-ph-x text-22px' })],
          ),
      },
    ),
  )
}
