/** What a link to an action of an AI task tells anybody who has the link. */
export interface SharedAction {
  action_type: string;
  expired: boolean;
  customer: { first_name: string } | null;
}

/** A public link, known by its uuid. */
export interface SharedLink<Data = SharedAction> {
  shared_link_data: Data;
}

/** Shared links by their uuid. */
export type SharedLinks = ReadonlyMap<string, SharedLink>;

export const ADD_PAYMENT_METHOD = 'ai_task_add_payment_method';
