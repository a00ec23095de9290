/** Records of the application server that the client names by itself. A server with other records needs them changed here. */
export const NEWS_IDS = {
  afterSalesRules: 129,
  afterSalesHelp: 63,
  withdrawalNotes: 1086,
}

export const COLUMN_IDS = {
  regional: 16,
}

/** the name of the first sub-station */
export const MAIN_STATION_NAME = '中心站'
