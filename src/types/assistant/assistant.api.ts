export interface AssistantSession {
  /** the user's token at the AI service */
  ck: string
  /** the service's base address */
  url?: string
  chatid?: number
}

declare module '../contract' {
  interface ApiContract {
    'main/readyAIChat': Call<object, AssistantSession>
  }
}
