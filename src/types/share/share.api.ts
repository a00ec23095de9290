declare module '../contract' {
  interface ApiContract {
    /** `codeimg` is the picture of a mini-program code that opens the page */
    'main/getWXAPageScene': Call<{ page: string }, { codeimg?: string }>
  }
}

export {}
