import { ADD_PAYMENT_METHOD, type SharedLink } from '~/messages/shared/links/shared-link';

/** The path of the page that carries out a shared link's action, by the action's type. */
export const ACTION_PAGES: ReadonlyMap<string, string> = new Map([
  [ADD_PAYMENT_METHOD, 'shared-link/add-payment-method'],
]);

/** The parameters of a page that carries out a shared link's action. */
export interface ActionPageParams {
  uuid: string;
  sharedLink: SharedLink;
}
