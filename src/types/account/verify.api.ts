declare module '../contract' {
  interface ApiContract {
    /** `verify` is the answer to a captcha picture: its key, ":" and the digits */
    'user/sendVerifyPhone': Call<{ phone: string; usetype: string; verify: string }, object>
  }
}

export {}
