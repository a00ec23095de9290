export interface UsbIds {
  vendorId: number
  productId: number
}

export const hasUsb = (): boolean => !!navigator.usb

/** The attached devices that the user has let the app use. */
export const usbDevices = async (): Promise<USBDevice[]> => (await navigator.usb?.getDevices().catch(() => [])) ?? []

export async function findUsbDevice({ vendorId, productId }: UsbIds): Promise<USBDevice | undefined> {
  return (await usbDevices()).find((device) => device.vendorId === vendorId && device.productId === productId)
}

/** Lets the user allow one of these devices, or any when none is named. The browser asks only shortly after a tap. */
export const askForUsbDevice = async (filters: UsbIds[]): Promise<USBDevice | undefined> =>
  navigator.usb?.requestDevice({ filters }).catch(() => undefined)

/** Sends the bytes to that endpoint, or for 0 to the first that takes them. Answers how many were sent. */
export async function bulkTransfer(device: USBDevice, endpoint: number, bytes: Uint8Array<ArrayBuffer>, timeout: number): Promise<number> {
  await device.open()
  // closing the device ends a transfer that hangs
  const timer = setTimeout(() => void device.close().catch(() => {}), timeout)
  try {
    if (!device.configuration) await device.selectConfiguration(1)
    const outlets = device.configuration!.interfaces.flatMap(({ interfaceNumber, alternate }) =>
      alternate.endpoints
        .filter(({ direction, type }) => direction === 'out' && type === 'bulk')
        .map(({ endpointNumber }) => ({ interfaceNumber, endpointNumber })),
    )
    const outlet = outlets.find(({ endpointNumber }) => endpointNumber === endpoint) ?? outlets[0]
    if (!outlet) throw new Error('the device has no bulk endpoint to write to')
    await device.claimInterface(outlet.interfaceNumber)
    const { status, bytesWritten } = await device.transferOut(outlet.endpointNumber, bytes)
    return status === 'ok' ? bytesWritten : 0
  } finally {
    clearTimeout(timer)
    await device.close().catch(() => {})
  }
}
