/** What a scanned code stands for. */
export interface DecodedCode {
  type: string
  id: string | number
}

declare module '../contract' {
  interface ApiContract {
    /** `target` names the kinds of code that are expected, "" for any */
    'main/decodeQrcode': Call<{ path: string; target: string | readonly string[] }, Partial<DecodedCode>>
  }
}
