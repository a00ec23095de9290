/** Records of the application server that the client names by itself. A server with other records needs them changed here. */
export const NEWS_IDS = {
  vipRights: 705,
  afterSalesRules: 129,
  afterSalesHelp: 63,
  withdrawalNotes: 1086,
  wholesaleGroup: 1637,
}

export const WORK_ORDER_CLASS_IDS = {
  feedback: 1,
  productComplaint: 14,
}

export const CATEGORY_IDS = {
  roses: 1,
}

export const COLUMN_IDS = {
  regional: 16,
}

/** the order whose receipt the cashier desk prints as a test */
export const TEST_PRINT_ORDER = 1000001

/** the two letters by which the server knows the cashier desk */
export const DESK_KEY = 'sy'

/** the first sub-station, and its name */
export const MAIN_STATION = 1
export const MAIN_STATION_NAME = '中心站'

/** the entries of the dictionary's logistics types by which sourced goods can travel */
export const SOURCING_LOGISTICS_IDS = [1629, 1630, 1675, 1631, 466]
