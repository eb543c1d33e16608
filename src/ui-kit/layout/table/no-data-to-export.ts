/** The message if there are no rows to export, also for pages that then show no table. */
export const NO_DATA_TO_EXPORT = 'No data to export';
