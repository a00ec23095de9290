export interface UploadToken {
  /** where every file of the run is posted */
  action: string
  /** goes with every file */
  token: string
}

declare module '../contract' {
  interface ApiContract {
    'main/getUploadToken': Call<{ tag: string }, UploadToken>
  }
}
