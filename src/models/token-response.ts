/** The answer to a sign-in. */
export interface TokenResponse {
  access_token: string;
  token_type: string;
  /** Only for a sign-in by Google or Apple: the account, and whether it is new. */
  customer_id?: number;
  is_new_user?: boolean;
}
