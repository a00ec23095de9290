import type { TimeValue } from '../account/user'

export interface WorkOrderClass {
  id: number
  name: string
}

/** `images` are addresses joined by ";". */
export interface WorkOrderMessage {
  text: string
  images: string
}

export interface NewWorkOrder extends WorkOrderMessage {
  nworkclassifyid: number | string
  title?: string
  /** where a visitor can be reached */
  phoneNum?: string | null
}

export interface ThreadEntry extends WorkOrderMessage {
  /** the author's user id */
  id: number
  name: string
  time: string
}

export interface Rating {
  /** 10 pleased, 5 fair, 1 displeased */
  pleasedstatus: number
  pleasedtext: string
}

/** A ticket for the customer service. */
export interface WorkOrder extends Partial<Rating> {
  id: number
  title: string
  nworkclassify?: WorkOrderClass | null
  detail: ThreadEntry[]
  /** empty while it is in progress */
  resulttext?: string
}

export interface WorkOrderItem extends Pick<WorkOrder, 'id' | 'title' | 'nworkclassify'> {
  firstimg?: string
  is_answer?: boolean
  created?: TimeValue
}

export type WorkOrderChange = (WorkOrderMessage & { finish: false }) | (Rating & { finish: true })

declare module '../contract' {
  interface ApiContract {
    'user/getWorkorderClassify': Call<object, WorkOrderClass[]>
    'user/addWorkOrder': Call<NewWorkOrder, { id: number }>
    /** `status` is "unfinish", "finished", or empty for all */
    'user/getWorkorderList': Call<PageRequest & { status: string }, PagedResult<WorkOrderItem>>
    'user/getWorkorderDetail': Call<{ id: number | string }, WorkOrder>
    'user/changeWorkOrder': Call<WorkOrderChange & { wid: number }, object>
  }
}
