/** Where a buyer has goods sent. */
export interface ReceivingAddress {
  id: number
  receiver: string
  telphone: string
  /** absent when none is set */
  area?: { id: number } | null
  /** the region from the top level down, its names separated by single blanks */
  areanames?: string
  /** street, building, door number */
  address: string
  /** WGS-84 */
  latitude?: number
  longitude?: number
  /** `DEFAULT_ADDRESS`, or any other value for an ordinary one */
  type?: number
  /** who owns it */
  user?: { id: number } | null
}

export const DEFAULT_ADDRESS = 10

/** The address that orders go to unless the buyer chooses another. */
export const isDefaultAddress = ({ type }: Pick<ReceivingAddress, 'type'>) => Number(type) === DEFAULT_ADDRESS
