/** A camera on the sorting floor. */
export interface Camera {
  id: number
  name: string
  number?: string
  remark?: string
  img?: string
  /** answers each GET with one frame */
  liveurl?: string
}

declare module '../contract' {
  interface ApiContract {
    /** takes whatever filter the link to the page carries */
    'main/getCameras': Call<PageRequest & Record<string, unknown>, PagedResult<Camera>>
    /** `doing`: the user has just chosen it */
    'main/getCameraLive': Call<{ cid: number; doing?: boolean }, Partial<Camera>>
  }
}
