/*
 * Binds services to the one who acts, a page or the app, so that callers need not name the actor.
 * The actions of a page come in two steps: the first ones from `./first-actions`, then the further
 * ones, added to the same object when a component asks for them here.
 */
import { APP, type Actor } from '@/runtime/pages'
import { $chooseLocation, $getAreaAddress, $getCurrentLocation } from '@/services/device/location'
import { $startMutilScan } from '@/services/device/multi-scan'
import { $readNfc, $startNfc } from '@/services/device/nfc'
import { $login } from '@/services/links/wechat-login'
import { $downloadSaveFile, $downloadSaveImage } from '@/services/media/download'
import { $chooseImages, $chooseVideo } from '@/services/media/media'
import { $shareToExternal, $viewPoster } from '@/services/media/page-picture'
import { $autoUploads, $uploadFiles } from '@/services/media/upload'
import { $bleprint } from '@/services/sheets/print'
import { $getTypeObjs } from '@/services/sheets/type-objects'
import { $sendVerifyPhone } from '@/services/user/verify-phone'
import { bindFirst, boundTo, useFirstActions, type FirstActions } from './first-actions'

/** Pickers, files, scanners, places and printing. */
function bindFurther(by: Actor) {
  const bind = boundTo(by)
  return {
    // the user
    $sendVerifyPhone: bind($sendVerifyPhone),
    $login: bind($login),
    $getTypeObjs: bind($getTypeObjs),
    // pictures and files
    $chooseImages: bind($chooseImages),
    $chooseVideo: bind($chooseVideo),
    $uploadFiles: bind($uploadFiles),
    // Written out with its own type parameter, so that `fields` can name only string keys of the
    // very record passed.
    $autoUploads: <T extends object>(record: T, fields: (keyof T & string) | (keyof T & string)[]) => $autoUploads(by, record, fields),
    $viewPoster: bind($viewPoster),
    $shareToExternal: bind($shareToExternal),
    $downloadSaveFile: bind($downloadSaveFile),
    $downloadSaveImage: bind($downloadSaveImage),
    // the phone
    $bleprint: bind($bleprint),
    $startMutilScan: bind($startMutilScan),
    $startNfc: bind($startNfc),
    $readNfc: bind($readNfc),
    $getCurrentLocation: bind($getCurrentLocation),
    $getAreaAddress: bind($getAreaAddress),
    $chooseLocation: bind($chooseLocation),
  }
}

/**
 * Writes into the object it is given and returns that one, so whoever holds it already sees the
 * further actions too.
 */
const complete = (actions: FirstActions) => Object.assign(actions, bindFurther({ page: actions.page }))

/**
 * Derived, so an action added to `bindFurther` appears here by itself.
 */
export type PageActions = ReturnType<typeof complete>

/** What the calling component's page can do. A plain function that acts is handed these. */
export function usePageActions(): PageActions {
  const actions = useFirstActions()
  // `$chooseImages` marks an object as completed. It must stay among the further actions and out
  // of the first ones: otherwise they would be bound again at each use, or not added at all.
  return '$chooseImages' in actions ? (actions as PageActions) : complete(actions)
}

/** For what has to happen although its page has gone. */
export const appActions = complete(bindFirst(APP))
