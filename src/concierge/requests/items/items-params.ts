/** The parameters of "concierge-items". Without any, the page lists the support requests. */
export interface ConciergeItemsParams {
  /** With "support.concierge_task", the page lists the actions instead. */
  type?: string | null;
  isAddingItem?: boolean;
  /** The id of the item to show. */
  selectedItem?: number;
}
