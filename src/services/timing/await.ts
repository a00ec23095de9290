interface Callbacks<T> {
  success(value: T): void
  fail(failure: unknown): void
}

/** Makes a promise of an operation that reports through the `success` and `fail` of its options. */
export function $await<T, O extends object = object>(operation: (options: O & Callbacks<T>) => unknown, options = {} as O): Promise<T> {
  return new Promise<T>((success, reject) => {
    const fail = (failure: unknown) => {
      console.warn('fail', failure)
      reject(failure)
    }
    operation({ ...options, success, fail })
  })
}
