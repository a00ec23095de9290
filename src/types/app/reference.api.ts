import type { Area, Classify, DicEntry, Setting } from './reference'

declare module '../contract' {
  interface ApiContract {
    'pre/getDataDicSet': Call<{ types: string }, Record<string, DicEntry[]>>
    'pre/getClassifyList': Call<{ size: string }, PagedResult<Classify>>
    'pre/getSetting': Call<object, Setting>
    'pre/getAreasData': Call<object, Area[]>
    'pre/getNfcVals': Call<{ vtype: string }, Record<string, string>>
  }
}
