/** What "concierge-items" is opened with. With none of them it lists the support requests. */
export interface ConciergeItemsParams {
  /** "support.concierge_task" for the actions. */
  type?: string | null;
  isAddingItem?: boolean;
  /** The id of the item to show. */
  selectedItem?: number;
}
