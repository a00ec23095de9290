import type { User } from '@/types/account/user'

/** Here the marker counts only as an entry of its own, between commas. */
export const isInternationalSupplier = ({ flag }: Pick<User, 'flag'>): boolean =>
  String(flag ?? '')
    .split(',')
    .includes('[intsup]')
