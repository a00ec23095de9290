/*
 * Describes two grant pages with the sign-in, the visible text and the server state each needs;
 * `invite` supplies the share key to both.
 */
import type { Sample, SampleServer } from '../support/samples'

/** The keeper prepares a grant; the florist is signed in afterwards. */
async function invite({ api, steer }: SampleServer) {
  const [target] = (await api('user/getTAuthTargets')).items
  const { share } = await api('user/readyTAuthShare', target)
  await steer('signIn', 'florist')
  return { key: share.path.split('key=')[1] }
}

export const samples: Sample[] = [
  {
    address: '/pages/tauth/index',
    as: 'keeper',
    shows: '生效中',
    async prepare(server) {
      await server.api('user/readyTAuthJoin', { ...(await invite(server)), join: true })
      // `invite` leaves the florist signed in, so the keeper has to return here.
      await server.steer('signIn', 'keeper')
    },
  },
  { address: '/pages/tauth/join?key={key}', as: 'keeper', shows: '授权人:盘龙江自提点', prepare: invite },
]
