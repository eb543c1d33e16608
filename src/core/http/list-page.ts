/** One page of a list of the back end. */
export interface ListPage<Row> {
  rows: Row[];
  /** How many rows all pages have together; null where the back end does not tell. */
  total: number | null;
}
