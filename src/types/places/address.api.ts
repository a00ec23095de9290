import type { ReceivingAddress } from './address'

/** What the form holds; of a known address also everything else that its record has. */
export interface AddressToSave extends Partial<ReceivingAddress> {
  /** the address that is changed; a new one has none */
  aid?: number
  area_id: number
  address: string
  address_default: boolean
}

declare module '../contract' {
  interface ApiContract {
    'user/getAddresses': Call<PageRequest & { keyword?: string }, PagedResult<ReceivingAddress>>
    'user/getAddress': Call<{ aid: number }, ReceivingAddress>
    'user/saveAddress': Call<AddressToSave, { id: number }>
    'user/setDefaultAddress': Call<{ aid: number }, { id: number }>
    'user/delAddresses': Call<{ ids: number }, { count: number }>
  }
}
