import type { FormField } from '@/types/kit/form-field'
import { VIDEO_COMPRESSION } from './evidence'

/** The photos and the video of a claim, as fields of a form; flowers and supplies differ in what is said of the photos. */
export const evidenceFields = (photos: Partial<FormField>): FormField[] => [
  {
    title: '相关照片',
    name: 'images',
    type: 'images',
    max: 5,
    compress: { width: '1200px' },
    options: { infos: ['需投诉花材与卖家标签合拍图', '全部损耗与卖家标签合拍图', '损耗花材细节与卖家标签合拍图'] },
    ...photos,
  },
  {
    title: '相关视频',
    name: 'video',
    type: 'video',
    required: false,
    compress: VIDEO_COMPRESSION,
    options: { text: '需与卖家商标合拍视频上传' },
  },
]
