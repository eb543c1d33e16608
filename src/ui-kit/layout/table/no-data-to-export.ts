/** The message of an export without rows. Also for pages that show no table then. */
export const NO_DATA_TO_EXPORT = 'No data to export';
