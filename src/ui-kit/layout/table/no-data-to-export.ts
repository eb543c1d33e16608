/** What an export says without rows, also on a page that then shows no table. */
export const NO_DATA_TO_EXPORT = 'No data to export';
