/** The part of the address behind which the home page stands. */
export const HOME_ADDRESS = /^#?$|^#\/pages\/home\/home\b/
