/** Whether the user's last tap is too long ago for the browser to open anything. Not every browser tells. */
export const isTapSpent = (): boolean => navigator.userActivation?.isActive === false
