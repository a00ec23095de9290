import type { ContractState, News } from '../../src/types/news/news'
import { userSlice } from '../core/devices'
import { Refusal, signedIn, type Context } from '../core/handlers'

interface Contract {
  id: number
  newsid: number
  /** of the agreement, as it was signed */
  version: string
  signature: string
}

/** What a user has signed by hand, the newest last. */
const contracts = userSlice((): Contract[] => [])

/** An agreement as it stands for who asks: whether it is signed, and in its current version. */
export function withContract(agreement: News, { device }: Context): News {
  if (!agreement.issup || !device.account) return agreement
  const last = contracts(device, device.account)
    .filter(({ newsid }) => newsid === agreement.id)
    .at(-1)
  const contract: ContractState = last ? { uc_id: last.id, islast: last.version === agreement.intro } : {}
  return { ...agreement, contract, signature: last?.signature }
}

export function sign(context: Context, { newsid, version, signature }: Omit<Contract, 'id'>): Contract {
  const mine = contracts(context.device, signedIn(context))
  const contract = { id: 7001 + mine.length, newsid, version, signature }
  mine.push(contract)
  return contract
}

export function contractOf(context: Context, id: unknown): Contract {
  const contract = contracts(context.device, signedIn(context)).find((each) => each.id === Number(id))
  if (!contract) throw new Refusal('协议不存在')
  return contract
}
