import { ref } from 'vue'
import { reportClaim, useClaim } from '@/features/claims/claim'
import { clamped, missingPhotos, missingVideo, PHOTOS } from '@/features/claims/evidence'
import { usePage } from '@/runtime/pages'
import { usePageActions } from '@/services/actions/page-actions'
import { $msg, $toast } from '@/services/dialogs/dialogs'
import { $decodeData } from '@/services/format/encode'
import { asList } from '@/services/format/list'
import { oneAtATime } from '@/services/timing/one-at-a-time'
import type { AftersalesForm } from '@/types/claims/claim.api'

/** What a link fills in; one that cannot be read fills in nothing. */
function prefillOf(endata?: string): Omit<Partial<AftersalesForm>, 'images'> & { images?: string[] } {
  try {
    return endata ? { ...$decodeData<object>(endata) } : {}
  } catch {
    return {}
  }
}

function missingField({ aftersalereason, describe, quantity, expect }: AftersalesForm): string | undefined {
  if (!aftersalereason?.length) return '请选择问题类型'
  if (!describe) return '请填写问题描述'
  if (!quantity) return '请输入损耗的具体数量'
  if (!expect) return '请填写期望解决方式'
}

/** The other reasons stay, also those that are not on offer: a link may have set one. */
export function toggleReason(form: AftersalesForm, id: string): void {
  const chosen = asList(form.aftersalereason)
  form.aftersalereason = chosen.includes(id) ? chosen.filter((each) => each !== id) : [...chosen, id]
}

/** The claim as it is being filled in. Whatever fails, all that was entered stays. */
export function useClaimForm() {
  const { $autoUploads } = usePageActions()
  const { images: prefilled, ...prefill } = prefillOf(usePage().options.endata)
  const info = ref<AftersalesForm>()
  /** one for each slot, "" while it is free */
  const photos = ref<string[]>([])

  const { reasons, lacksReasons, error, load, save, withdraw } = useClaim({
    onLoaded(form) {
      const filed = String(form.images ?? '').split(';')
      photos.value = Array.from({ length: PHOTOS }, (_, at) => (Array.isArray(prefilled) && prefilled[at]) || filed[at] || '')
      const filled = { ...form, ...prefill }
      info.value = { ...filled, aftersalereason: asList(filled.aftersalereason).map(String) }
    },
  })

  async function submit(form: AftersalesForm): Promise<void> {
    reportClaim('准备提交售后', form)
    const missing = missingField(form)
    if (missing) return void $toast(missing)
    const { describe, expect, quantity, productinfo, ordernum, status, suppliername, aftersalereason } = form
    const content = {
      describe,
      expect,
      quantity,
      video: form.video || undefined,
      productinfo,
      ordernum,
      status,
      suppliername,
      aftersalereason,
      images: photos.value.filter(Boolean).join(';'),
    }
    const noPhotos = missingPhotos(content)
    if (noPhotos) return void $msg(noPhotos)
    reportClaim('提交售后中', content)
    content.quantity = clamped(quantity, form.item)
    const noVideo = missingVideo(content, form.item)
    if (noVideo) return void $msg(noVideo)

    // what has been uploaded takes the place of the local file, so that a second try does not send it again
    try {
      photos.value = (await $autoUploads({ images: photos.value }, 'images')).images
    } catch {
      return void $toast('图片上传失败，请检查格式')
    }
    try {
      await $autoUploads(form, 'video')
    } catch (failure) {
      return void $toast(`视频上传失败，${JSON.stringify(failure)}`)
    }
    await save({ ...content, images: photos.value.filter(Boolean).join(';'), video: form.video || undefined })
  }

  return { info, photos, reasons, lacksReasons, error, load, submit: oneAtATime(submit), withdraw }
}
