/** How pleased a user can be with the service, by the server's code. */
export const RATINGS = new Map([
  [10, '满意'],
  [5, '一般'],
  [1, '不满意'],
])
