import type { ModelName } from '../app/share'

/** Something that a rule of a zone can be about. */
export interface TypeObject {
  id: number
  name: string
  /** only products have one */
  code?: string
}

declare module '../contract' {
  interface ApiContract {
    'zone/getTypeObjsByPids': Call<{ model: ModelName; pids: number[] }, { type: { model: ModelName; title: string }; objs: TypeObject[] }>
  }
}
