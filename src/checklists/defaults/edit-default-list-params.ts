/** The parameters of the page "edit-default-list". */
export interface EditDefaultListParams {
  type?: 'account' | 'address';
  addressId?: number | null;
  /** The default to change. If missing, the page adds one. */
  edited?: { taskListId: number; key: string };
}
