/** What the link to an AI task's action tells anybody who has it. */
export interface SharedAction {
  action_type: string;
  expired: boolean;
  customer: { first_name: string } | null;
}

/** A public link, known by its uuid. */
export interface SharedLink<Data = SharedAction> {
  shared_link_data: Data;
}

/** The links by uuid. */
export type SharedLinks = ReadonlyMap<string, SharedLink>;

export const ADD_PAYMENT_METHOD = 'ai_task_add_payment_method';
