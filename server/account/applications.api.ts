/*
 * Hands each saved application to the taker registered for its tag. onApplication must have run
 * for a tag before a request with it arrives, or the request is refused; registering a tag again
 * replaces its taker.
 */
import type { Application } from '../../src/types/account/application.api'
import { handle, Refusal, type Context } from '../core/handlers'

type Taker<A extends Application> = (application: A, context: Context) => { id: number }
const takers = new Map<string, Taker<any>>()

/** What becomes of the applications with that tag. */
export const onApplication = <T extends Application['tag']>(tag: T, take: Taker<Extract<Application, { tag: T }>>): void =>
  void takers.set(tag, take)

handle({
  'user/saveApply': (application, context) => {
    const take = takers.get(application.tag)
    if (!take) throw new Refusal('不支持的申请类型')
    return take(application, context)
  },
})
