/** What has happened in the address book since the app started, for the pages below it that hold one of its addresses. */
export const addressChanges: { id: number; deleted?: boolean }[] = []
