/** The parameters of "concierge-items". Without any, the page lists the support requests. */
export interface ConciergeItemsParams {
  /** "support.concierge_task" to show the actions. */
  type?: string | null;
  isAddingItem?: boolean;
  /** The id of the item to show. */
  selectedItem?: number;
}
