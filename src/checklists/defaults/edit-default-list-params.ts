/** The values of "edit-default-list". */
export interface EditDefaultListParams {
  type?: 'account' | 'address';
  addressId?: number | null;
  /** The default that is to be changed; without one, one is added. */
  edited?: { taskListId: number; key: string };
}
